#include "hub/activities/MainHomeActivityCenterProxy.h"

#include "hub/activities/MainHomeActivitySub.h"
#include "net/http/SharedCall.h"

PerWorld<MainHomeActivityCenterProxy::Activities> MainHomeActivityCenterProxy::sublist;

void MainHomeActivityCenterProxy::GetActivityList(const Callback<Activities>& callback,
                                                  Asking how) {
    if (sublist->IsSet())
        return callback(*sublist);
    Callback<Activities> take = [callback](const auto& activities) {
        *sublist = activities;
        callback(activities);
    };
    SharedCall::Ask(activityList, {}, SharedCall::Read("activity_list", take), &SharedCall::Ignore,
                    how);
}
