/*
 * Holds the one shared model of the pet at home and the trail of points that the user leaves
 * behind.
 */
#include "inventory/pets/PetModel.h"

#include <algorithm>

DESCRIBE(PetModel, brask::uikit::BaseModel)
DESCRIBE(PetActionTypeUIData, Record)
DESCRIBE(PetActionData, Record)

Ref<PetModel> PetModel::Instance() {
    // Create runs Constructed, which fills instance, so the return below finds it.
    if (!*instance)
        Create<PetModel>();
    return *instance;
}

void PetModel::Constructed() {
    BaseModel::Constructed();
    if (!*instance) // the registry makes a second one, which nobody uses
        *instance = this;
    InitActionType();
}

void PetModel::AddPath(Vector3 position) {
    constexpr float mMinDis = 1;
    constexpr std::size_t mMaxCount = 10;
    // A user who stands still adds nothing; the eleventh point pushes out the oldest.
    if (!mPlayerPath.empty() && (position - mPlayerPath.back()).Length() < mMinDis)
        return;
    if (mPlayerPath.size() >= mMaxCount)
        mPlayerPath.erase(mPlayerPath.begin());
    mPlayerPath.push_back(position);
}

std::vector<Vector3> PetModel::GetPaths(Vector3 position) const {
    // With points at 0, 1, 2 and 3, someone at 1.2 gets 1, 2 and 3. An empty trail gives an empty
    // list.
    auto nearest = std::ranges::min_element(
        mPlayerPath, {}, [&](Vector3 point) { return (point - position).Length(); });
    return {nearest, mPlayerPath.end()};
}
