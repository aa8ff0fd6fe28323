/*
 * Answers questions and requests about the placement by passing them to the objects that hold it,
 * and keeps no state of its own. connect() registers its address with the plot object and the
 * placement extras, so the service must stay where it is until its destructor takes the pointers
 * back.
 */
#include "sewing/placing/PlacementService.h"

#include "machines/SewParameters.h"
#include "pattern/plot/plotObject.h"
#include "sewing/placing/BorderPlacing.h"
#include "sewing/placing/PlacedStitches.h"
#include "sewing/placing/PlacementManager.h"
#include "sewing/placing/rvQuiltTransformations.h"
#include "sewing/placing/ZonePlacing.h"

void PlacementService::connect() {
    plotObject::shared().patternPlacement = this;
    plotObject::shared().zonedBorderPlace = &BorderPlacing::shared().placementBorder;
    placementExtras::state.screen = this;
}

PlacementService::~PlacementService() {
    // If another service has connected since, the pointers are that one's and must stay. Otherwise
    // all three go together, so that none is left pointing at a destroyed object.
    if (plotObject::shared().patternPlacement != this) return;
    plotObject::shared().patternPlacement = nullptr;
    plotObject::shared().zonedBorderPlace = nullptr;
    placementExtras::state.screen = nullptr;
}

std::string PlacementService::placementMethod() const {
    return SewParameters::shared().placementMethod;
}

void PlacementService::setMethods(const std::string& placementMethod, const std::string& fillMethod) {
    SewParameters::shared().placementMethod = placementMethod;
    SewParameters::shared().fillMethod = fillMethod;
}

void PlacementService::pointsInit() {
    rvQuiltTransformations::pointsInit();
}

void PlacementService::unlockZone() {
    ZonePlacing::shared().setZoneLocks("SET BOTH", "FALSE");
}

void PlacementService::initEndPoints() {
    PlacedStitches::shared().initEndPoints(true);
}

bool PlacementService::isCompensated() const {
    return !PlacementManager::state.fabricCompensationBorder.empty();
}

bool PlacementService::nudgesActive() const {
    return PlacedStitches::ends().nudgesActive();
}

void PlacementService::afterPlacementReset() {
    rvQuiltTransformations::afterPlacementReset();
}
