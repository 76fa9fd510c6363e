// MyMessageProxy: what the inbox asks the server.
#pragma once

#include "social/inbox/JsonMessageMineData.h"
#include "ui/mvc/BaseProxy.h"

class UntilThere;

class MyMessageProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(MyMessageProxy)
    using Done = Callback<Json>;

    // A page of a tab, from 1.
    static void GetMyMessageMine(int page, int pageSize, MessagePageType source,
                                 const Callback<Shared<JsonMessageMineData>>& done,
                                 const Done& failed, bool isShowLoading);
    // The first rows of a tab, and how much is unread: until they are there.
    static void GetMyMessageMine(UntilThere& rows, int count, MessagePageType source,
                                 const Callback<Shared<JsonMessageMineData>>& done);
    static void MessageNoread(UntilThere& count, const Done& done);

    // For one row.
    static void MessageTop(const JsonMessageMineList& row, bool isOnTop, const Done& done,
                           const Done& failed);
    static void MessageNodisturb(const JsonMessageMineList& row, bool isMuted, const Done& done,
                                 const Done& failed);
    static void MessageHomeDelete(const JsonMessageMineList& row, const Done& done,
                                  const Done& failed);
};
