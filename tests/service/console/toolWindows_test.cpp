/*
 * Checks service windows from the outside: the script runner and the motor step test against a
 * simulated carriage, and two windows that show a server's answer and a picture's scale. The steps
 * of a test finger are queued first and carried out when walk opens the window, so the code reads
 * in the order of the touches, but nothing happens before walk. Checks that belong between two
 * touches are therefore queued as steps as well.
 */
#include "carriage/link/usbCommands.h"
#include "machines/machineFolder.h"
#include "platform/picture.h"
#include "service/console/screen/frmScriptRunner.h"
#include "service/console/screen/inspectionWindows.h"
#include "service/production/frmMotorStepTest.h"
#include "simulator/SimulatedCarriage.h"
#include "support/TestFinger.h"
#include "support/webServer.h"
#include "ui/TextBox.h"

#include <QComboBox>
#include <QLineEdit>

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::HasSubstr;

TEST(ScriptRunner, runsWhatStandsInTheBoxUntilStopAndSavesOnlyWhenAsked) {
    const std::string scripts = "<ROOT><TRY><0>PING</0></TRY></ROOT>";
    const MachineFolder folder(scripts);
    SimulatedCarriage carriage;
    NotingMachine machine;
    TestFinger finger;
    // The lines are copied into the step, which runs long after this call has returned. The script
    // is picked from the list only after the new text is in the box.
    const auto edit = [&finger](std::string lines) {
        finger.then([lines] {
            const Form* const runner = Form::findLoaded("frmScriptRunner");
            static_cast<TextBox*>(runner->findChild<QPlainTextEdit*>())
                ->setBytes("<ROOT><TRY>" + lines + "</TRY></ROOT>");
            runner->findChild<QComboBox*>()->setCurrentIndex(0);
        });
    };
    edit("<0>BEEP</0>");
    finger.touch("Run");
    finger.touch("Run Recent");
    // Exchanging the notes for an empty list leaves only later ones for the check at the end. The
    // file still holds PING, so both runs used the text in the box.
    finger.then([&] {
        EXPECT_THAT(std::exchange(machine.notes, {}), ElementsAre("beep", "beep"));
        EXPECT_EQ(folder.read(machineFolder + "MachineScripts.xml"), scripts);
    });
    // 199 delays stand between the start and the last line, so that Stop arrives while the script
    // is running. A stitch among the notes would mean that it ran to the end.
    std::string longScript = "<0>SEW ON</0>";
    for (int line = 1; line < 200; ++line)
        longScript += "<" + std::to_string(line) + ">DELAY,100</" + std::to_string(line) + ">";
    edit(longScript + "<200>MAKESTITCH</200>");
    // Sets the controller sewing for real, so that isSewing being false at the end shows that Stop
    // reached it.
    finger.then([] { usbCommands::sendUsbCommand("SEW ON"); });  // which this machine only notes
    finger.touch("Run");
    finger.touch("Stop");
    finger.touch("Save");
    finger.touch("Close");
    finger.walk([] { frmScriptRunner().showModal(); });
    EXPECT_THAT(machine.notes, ElementsAre("sewing on"));
    EXPECT_FALSE(carriage.controller.isSewing);
    EXPECT_THAT(folder.read(machineFolder + "MachineScripts.xml"), HasSubstr("MAKESTITCH"));
}

TEST(MotorStepTest, stepsBothAxesByEitherCommandAndLetsGo) {
    const MachineFolder folder;
    SimulatedCarriage carriage;
    TestFinger finger;
    finger.touch("Move X");
    finger.setNumber("X", "-50");
    finger.touch("Move Y");
    finger.touch("Read Position");
    finger.expectText("Encoders: 66, 175");
    finger.takePicture("frmMotorStepTest");
    finger.touch("Close");
    finger.walk([] { frmMotorStepTest().showModal(); });
    // One move for each of the two Move buttons; reading the position adds none.
    EXPECT_EQ(carriage.controller.moves().size(), 2U);
    EXPECT_FALSE(carriage.controller.isEngaged());
}

TEST(InspectionWindows, showAServersAnswerAndAPicturesScale) {
    const TemporaryInstallFolder folder;
    WebServer server(ok("all is well"));
    platform::Picture picture(6000, 4500);
    picture.setScale({-1, 2, 12.34567, 9});
    picture.drawLine(-1, 2, 11, 11, 0xFF);
    TestFinger finger;
    // The address can be filled in only once the form is loaded, hence as a step.
    finger.then([&] {
        Form::findLoaded("frmDownLoadText")
            ->findChild<QLineEdit*>()
            ->setText(QString::fromStdString(server.url()));
    });
    finger.touch("Go");
    finger.expectText("all is well");
    finger.takePicture("frmDownLoadText");
    finger.touch("Close");
    // Belongs to the second window, which opens when the first is closed. 12.34567 is shown
    // rounded to three places.
    finger.expectText("Scale Width: 12.346");
    finger.touch("Close");
    finger.walk([&] {
        frmDownLoadText().showModal();
        frmShowPic(picture).showModal();
    });
}
