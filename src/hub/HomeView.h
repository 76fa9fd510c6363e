// HomeView: the hub's tab bar, below its main pages. Each tab opens the page of a feature and closes
// the one before. Features change tabs by messages:
//
//   SendMessage(GameCustomEvent::Home_Change_Tab, HomeTab::my); // as if it were tapped
//   SendMessage(GameCustomEvent::Home_Show_Tab, HomeTab::my);   // only marks it
#pragma once

#include "core/events/Watcher.h"
#include "hub/HomeTab.h"
#include "ui/mvc/BaseView.h"

namespace engine {
class Badge;
class Label;
} // namespace engine

class HomeView final : public brask::uikit::BaseView {
    DESCRIBED(HomeView)

    static constexpr Event<> ToFront{"HomeViewToFront"}; // on Watcher: it covers the pages

    void ShowView(bool show) { ShowHomeView(show); }
    void ShowHomeView(bool show); // in front of the pages, or away for a while
    void SetLast();               // in front of the pages
    void SetSiBling() { SetLast(); }

    HomeTab bottomBtnIndex = HomeTab::def; // the chosen tab
    HomeTab behindShop = HomeTab::def;     // the one chosen before the shop's

    void OnCreate() override;
    void OnInit() override;
    void OnActive() override;
    void OnDeactive() override;

protected:
    void ParseViewCfgData() override;

private:
    Ref<Node> ButtonOf(HomeTab tab) const; // none for `def`
    void BottomBtnClick(HomeTab index);
    void BottomBtnClickCall(HomeTab index);
    void CloseBottomOther(HomeTab current);
    void Open(HomeTab tab, HomeTab last);
    void ShowBottomBtn(const Ref<Node>& button);
    void TweenImage(const Ref<Node>& normal, const Ref<Node>& selected);

    void ChangeTab(const Any& tab);
    void ShowTab(const Any& tab);
    void ShowNoread(const int& messages, const int& notifications);

    HiddenPages away_;
    Ref<Node> xiaoxi_tishiImg; // the badge
    Ref<engine::Label> xiaoxi_tishiImg_tishiText;
};
