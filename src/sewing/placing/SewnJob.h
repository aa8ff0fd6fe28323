// What belongs to the job that is sewn, by how long it lasts. Each lifetime begins in SewnJob.cpp, by a new
// value, so that nothing stays in force because somebody has forgotten to reset it. What is carried over
// stands there by name, beside what lower floors keep for themselves. docs/house.md has the table.
//
// The members are reached by their own names, such as PlacementPoints::shared() and endPointFlow::state.
#pragma once

#include "sewing/placing/BlockMarker.h"
#include "sewing/placing/BorderPlacing.h"
#include "sewing/placing/endPointFlow.h"
#include "sewing/placing/FabricPlacing.h"
#include "sewing/placing/PlacedStitches.h"
#include "sewing/placing/PlacementManager.h"
#include "sewing/placing/PlacementPoints.h"
#include "sewing/placing/PolygonPlacing.h"
#include "sewing/placing/RotatePlacing.h"
#include "sewing/placing/rvQuiltTransformations.h"
#include "sewing/placing/TrianglePlacing.h"
#include "sewing/placing/VlPlacing.h"
#include "sewing/placing/ZonePlacing.h"

struct SewnJob {
    /// Over the stitches of a placement. The rest of it is sewingRun::state, by which the carriage goes.
    struct Run {
        endPointFlow::State endPoints;
    };

    /// What the tools have done to the placed pattern. One that is cancelled puts it back.
    struct Edits {
        PlacementManager::State inForce;
        PlacedStitches stitches;
        EndPointAdjust ends;
        FabricPlacing fabric;
    };

    /// Where the part lies on the quilt.
    struct Placement {
        // The points by which the quilter has placed the pattern are in force, or the job came placed.
        bool isPerformed = false;
        bool maySewUnplaced = false;  // he has been asked, and agrees to where it lies
        PlacementPoints points;
        RotatePlacing turnedBox;
        VlPlacing sliceBlock;
        rvQuiltTransformations::State result;
        Edits edits;
        Run run;
    };

    /// A zone, a slice, the piece of a border, or the one pattern.
    struct Part {
        /// Flipped, sized or put in order: its file or its zone has it otherwise.
        bool isPatternEdited = false;
        ZonePlacing zone;
        TrianglePlacing triangle;
        PolygonPlacing polygon;
        Placement placement;
    };

    handOver::State handOver;
    BorderPlacing border;
    BlockMarker marker;
    Part part;

    static SewnJob& shared();

    // The beginnings. The longer one begins the shorter ones too.

    /// With what the opener of the sewing screen has handed over.
    static void begin();
    /// Nothing is in force for it, and it counts as not placed.
    static void beginPart();
    /// By another method.
    static void beginPlacement();
    /// The sewing screen closes. Its opener still finds the stitches, and how the last run ended.
    static void end();
};
