/*
 * Sends the id of a guide's row to the server, with the skip flag as 0 or 1, and hands the answer
 * to the caller's callbacks.
 */
#include "tasks/guide/NewbieGuideProxy.h"

#include "net/http/SharedCall.h"

DESCRIBE(NewbieGuideProxy, brask::uikit::BaseProxy)

void NewbieGuideProxy::UserGuideComplete(const std::string& guide_id, const Callback<Json>& success,
                                         const Callback<Json>& fail, bool skips) {
    SharedCall::Ask(PROTOCOLS::user_userGuideComplete,
                    {{"guide_id", guide_id}, {"skip", int(skips)}}, success, fail, Asking::Quiet);
}
