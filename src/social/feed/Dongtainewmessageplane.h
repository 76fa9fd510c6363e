// Dongtainewmessageplane: what others did with the user's posts and answered them, over the feed.
#pragma once

#include "social/feed/DongTaiMessage.h"
#include "ui/lists/GrowingList.h"
#include "ui/lists/ListPages.h"
#include "ui/stack/HiddenPages.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

// Supplies the notices while the base class runs the list: Ask fetches a page and reports through
// done, and Count, IsComplete and ShowRow read what has been stored.
class DongTainewmessageList final : public GrowingList {
    DESCRIBED(DongTainewmessageList)

    void ShowList(); // anew, from its start

protected:
    void Created() override;
    int Count() const override { return int(dongtaimessageDataList.rows.size()); }
    bool IsComplete() const override { return dongtaimessageDataList.isComplete; }
    void Ask(const Callback<bool>& done) override;
    void ShowRow(const Ref<engine::ListRow>& row, int index) override;

private:
    void OnCounted(const int& unread);
    void PutFirst(const Shared<DongTaiMessageList>& newest);

    // Ask adds pages at its end and PutFirst adds at its start; ShowList replaces it with an empty
    // one.
    ListPages<DongTaiMessage> dongtaimessageDataList;
};

class Dongtainewmessageitem final : public Behaviour {
    DESCRIBED(Dongtainewmessageitem)

    void InitData(const Shared<DongTaiMessage>& notice);
    void BgClick(); // opens the post there
    void ToUserInfo();

private:
    Ref<engine::Picture> restexture, picon, vip;
    Ref<engine::Label> pname, createtime, content;
    // Kept from InitData for the two clicks, which read it without a check, so InitData has to run
    // before either.
    Shared<DongTaiMessage> dongTaiMessage;
};

class Dongtainewmessageplane final : public Behaviour {
    DESCRIBED(Dongtainewmessageplane)

    void Init() { SetActive(false); }
    void SetActive(bool isshow) { ThisNode().SetActive(isshow); }
    void InitData(); // opens it
    void BackClick();

protected:
    // Tied to the node's own switching, so the tabs go and come back whichever way the plane is
    // opened or closed, be it by BackClick or by the feed's view.
    void Enabled() override { tabs_.HideTabs(); }
    void Disabled() override { tabs_.Show(); }

private:
    Ref<DongTainewmessageList> tainewmessageList;
    HiddenPages tabs_;
};
