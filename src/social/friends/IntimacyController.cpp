/*
 * Looks a number up by user id, keeping a stored 0 apart from a missing entry.
 */
#include "social/friends/IntimacyController.h"

DESCRIBE(IntimacyModel, brask::uikit::BaseModel)
DESCRIBE(IntimacyController, brask::uikit::BaseController)

int IntimacyModel::GetUserRelationship(const std::string& userId) const {
    const int* known = userId2Intimacy.Get(userId);
    return known ? *known : -1;
}
