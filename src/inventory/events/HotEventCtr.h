// HotEventCtr: a page that tells of something that goes on in the app. It comes up by itself, seldom, while the user
// looks around: see Unasked.
//
//   SendMessage(GameCustomEvent::Open_HotEventView, int(HotType::ChipCollectView));
#pragma once

#include "ui/mvc/BaseController.h"

class HotEventView;
class MainHomeActivitySub;
class RoomData;

// By the page to which each leads.
ENUM(HotType, EyelessBoxFirstVerticalView, UIInviteRewardView, ChipCollectView)

class HotEventCtr final : public brask::uikit::BaseController {
    DESCRIBED(HotEventCtr)

    static Ref<HotEventCtr> GetInstance() { return instance; }

    void Init() override;
    void returnRoomNumAdd(); // the user came back from one more room
    void intoShopNumAdd();   // and went into the shop once more

    Shared<RoomData> lastRoomData; // that was left last

private:
    void open_HotEventView(const Any& kind);
    void Show(HotType kind, const List<Shared<MainHomeActivitySub>>& activities);
    void close_HotEventView();
    bool MayShow(HotType kind) const;

    static inline Ref<HotEventCtr> instance;
    Ref<HotEventView> hotEventView;
    int returnRoomNum = 0, intoShopNum = 0;
};
