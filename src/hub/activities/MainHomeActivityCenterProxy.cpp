/*
 * Answers from the list kept for this world while nothing in it is past its end; otherwise it asks
 * the server, keeps the answer and passes it on.
 */
#include "hub/activities/MainHomeActivityCenterProxy.h"

#include "hub/activities/MainHomeActivitySub.h"
#include "net/http/SharedCall.h"

PerWorld<MainHomeActivityCenterProxy::Activities> MainHomeActivityCenterProxy::sublist;

// Something has ended, and another thing may have begun.
static bool IsOutdated(const MainHomeActivityCenterProxy::Activities& activities) {
    // Null entries are passed over. An activity without an end has 0 seconds left, which isn't
    // below 0, so it doesn't outdate the list.
    return std::ranges::any_of(activities,
                               [](const auto& one) { return one && one->TimeLeft().count() < 0; });
}

void MainHomeActivityCenterProxy::GetActivityList(const Callback<Activities>& callback,
                                                  Asking how) {
    if (sublist->IsSet() && !IsOutdated(*sublist))
        return callback(*sublist);
    Callback<Activities> take = [callback](const auto& activities) {
        *sublist = activities;
        callback(activities);
    };
    SharedCall::Ask(activityList, {}, SharedCall::Read("activity_list", take), &SharedCall::Ignore,
                    how);
}
