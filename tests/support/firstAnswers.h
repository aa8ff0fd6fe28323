// Gives an install folder what the first start asks for.
#pragma once

#include "support/installFolder.h"

// Each add makes the folders it needs and throws when a file cannot be written. The last file gets
// no bytes: it is there, but empty.
inline void answerFirstQuestions(const TemporaryInstallFolder& folder) {
    folder.add(R"(supt\auxfiles\LicenseAgreementResponse.txt)", "<0> TRUE </0>");
    folder.add(R"(supt\auxfiles\frametype.txt)", "<FRAMETYPE>HOOP</FRAMETYPE>");
    folder.add(R"(supt\auxfiles\framenames.txt)", "<NAMES></NAMES><SELECTED>HOOP</SELECTED>");
    folder.add(R"(supt\SewModels\selectedSewModel.txt)",
               "<0>Simulated,0,Long Arm,0,0,0,0,None,sim,00,STD,SIM</0>");
    folder.add(R"(supt\auxfiles\noCarriage.txt)");
}
