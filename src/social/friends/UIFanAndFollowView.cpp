/*
 * Shows up to three tabs over a single PeopleList; picking one starts that list over with another
 * kind for the same owner. OnOpen sets the owner and connects the toggles, so tabs do nothing
 * before it.
 */
#include "social/friends/UIFanAndFollowView.h"

#include "config/account/MainAccountData.h"
#include "engine/controls/Button.h"
#include "engine/controls/Toggle.h"

DESCRIBE(UIFanAndFollowView, brask::uikit::BaseView)

using engine::Toggle;

// Indexed by kind, so the order matters; Found has no tab.
constexpr const char* Tabs[] = {"btn_friends", "btn_follow", "btn_fan"};

void UIFanAndFollowView::OnCreate() {
    BaseView::OnCreate();
    mFrameObj->FindDeep("Back")->Get<engine::Button>()->clicked.Add(
        {this, [this] { SendMessage(GameCustomEvent::CLOSE_UIFANANDFOLLOW_VIEW); }});
}

void UIFanAndFollowView::OnOpen(Tab tab, const std::string& userId) {
    _OwenerUser = userId;
    mFrameObj->FindDeep(Tabs[PeopleList::Friends])->SetActive(userId == OwnId());
    for (Tab each : {PeopleList::Friends, PeopleList::Follows, PeopleList::Fans}) {
        auto toggle = mFrameObj->FindDeep(Tabs[each])->Get<Toggle>();
        // Set silently so that the list is started by Choose below.
        toggle->SetOnSilently(each == tab);
        toggle->changed.Add({this, [this, each](bool isOn) {
                                 // The tab that goes off reports a change too, and must not load
                                 // its list.
                                 if (isOn)
                                     Choose(each);
                             }});
    }
    Choose(tab);
}

void UIFanAndFollowView::Choose(Tab tab) {
    mFrameObj->FindDeep("People")->Get<PeopleList>()->Show(tab, _OwenerUser);
}
