// WebController: the requests that many features share. Each turns its reply into a record, and tells
// nobody of a refusal unless it says so.
//
//   WebController::Instance()->GetBagTabList({this, &UIBagView::OnTabs});
#pragma once

#include "core/Singleton.h"
#include "server/calls/FeedCalls.h"
#include "server/calls/RoomCalls.h"
#include "server/calls/SceneCalls.h"
#include "server/calls/ThingCalls.h"
#include "server/calls/UploadCalls.h"

struct LoginInData;

class WebController final : public CSingletion<WebController>,
                            public RoomCalls,
                            public FeedCalls,
                            public ThingCalls,
                            public SceneCalls,
                            public UploadCalls {
    DESCRIBED(WebController)

    // -- The start -----------------------------------------------------------------------------------
    // `action` runs once it is known where the servers are, `erracton` after each failed attempt.
    void MainLogin(const Callback<>& action, const Callback<std::string>& erracton);
    // See SignIn.
    void Login(const Callback<>& action, const Shared<LoginInData>& data,
               const Callback<Json>& errorcb);

private:
    void OnGateway(const Json& gateway, const Callback<>& action);
};
