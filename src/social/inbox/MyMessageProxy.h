// MyMessageProxy: what the inbox asks the server.
#pragma once

#include "social/inbox/JsonMessageMineData.h"
#include "ui/mvc/BaseProxy.h"

class MyMessageProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(MyMessageProxy)
    using Done = Callback<Json>;

    // A page of a tab, from 1.
    static void GetMyMessageMine(int page, int pageSize, MessagePageType source,
                                 const Callback<Shared<JsonMessageMineData>>& done,
                                 const Done& failed, bool isShowLoading);
    static void MessageNoread(const Done& done, const Done& failed); // how much is unread

    // For one row.
    static void MessageTop(const JsonMessageMineList& row, bool isOnTop, const Done& done,
                           const Done& failed);
    static void MessageNodisturb(const JsonMessageMineList& row, bool isMuted, const Done& done,
                                 const Done& failed);
    static void MessageHomeDelete(const JsonMessageMineList& row, const Done& done,
                                  const Done& failed);
};
