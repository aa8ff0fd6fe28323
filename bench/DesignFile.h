// The largest design in a pattern file, selected for placing.
#pragma once

#include "oneDraw.h"
#include "pattern/files/nativeText.h"
#include "placement/box/patternToPlace.h"
#include "platform/files.h"
#include "platform/paths.h"

#include <QTemporaryDir>

// Constructing one writes the strokes of wanderingStitches() as line segments to design.kpf in a
// temporary install folder and selects that file for placement. The folder is deleted with the
// object, so keep the object alive while the selected path is in use.
struct DesignFile {
    DesignFile() {
        std::vector<Segment> segments;
        for (const PlotLine& line : wanderingStitches())
            segments.emplace_back().makeSeg(Segment::line, line.x1, line.y1, 0, 0, 0, 0, line.x2, line.y2, 0);
        platform::setInstallFolder(folder.path());
        const std::string path = platform::installFolder() + "design.kpf";
        platform::writeFile(
            path, nativeText::write(segments, nativeText::patternFormat, nativeText::Quotes::everywhere));
        patternToPlace::state.selectedPatternFile = path;
    }

    QTemporaryDir folder;
};
