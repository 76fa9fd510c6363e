// The smaller page about somebody, which no page opens yet: what they made and wrote.
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/input/Touch.h"
#include "engine/templates/Template.h"
#include "engine/ui/Label.h"
#include "social/homepage/FriendsHomePageController.h"
#include "social/homepage/FriendsHomePageDataModel.h"
#include "social/homepage/compact/FanAndFollowView.h"
#include "social/homepage/compact/UIFriendsHomePage.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

#include <algorithm>

// Puts the template under the popup layer by hand and has its texts set to the user's language.
// There is no controller behind it, so the caller calls what fills the page and takes the node
// away with DestroyNow.
static Ref<Node> Build(const char* name) {
    auto made = engine::BuildTemplate(std::string("UI/FriendsHomePage/") + name,
                                      Node::FindInWorld("UGUI/UILayerPop"));
    MultipleLanguage::MultipleLanguageManager::GetInstance()->EnterLanguageUIPrefab(made);
    return made;
}

void TourCompactPage(Tour& tour) {
    SignInAsJuno(tour);
    // The page is shown for the user id in this shared model, so the id has to be set before
    // OnShow.
    FriendsHomePageController::GetInstance()->mDataModel->SetUserId("103");
    auto page = Build("Compact");
    page->Get<UIFriendsHomePage>()->OnShow();
    tour.Wait(1);
    tour.Picture("about");
    page->Get<UIFriendsHomePage>()->OnHide();
    const std::string tabs =
        "UGUI/UILayerPop/Compact/List/Viewport/Content/Known/Labels/Viewport/Content/";
    for (const char* tab : {"Rooms", "Shows", "Clothes", "Actions", "Posts"}) {
        // The string makes this a comparison of text; two const char* would be compared by
        // address. "Posts" lies furthest along the row of tabs, which is dragged 300 to the left
        // to bring it within reach.
        if (tab == std::string("Posts"))
            tour.Drag(tabs + "Actions", {-300, 0});
        tour.Tap(tabs + tab);
        tour.Wait(1);
        tour.Picture(tab);
    }
    DestroyNow(page);

    auto people = Build("FanAndFollow");
    // With true the list holds the fans of the given user; with false, further down, it holds
    // those the user follows.
    people->Get<FanAndFollowView>()->SetBtn(true, "103");
    tour.Wait(2);
    tour.Picture("fans");

    people->Get<FanAndFollowView>()->SetBtn(false, OwnId());
    // From top to bottom, which is not the order of their nodes.
    auto rows = [] {
        std::vector<Node*> rows;
        // Inactive children and those with other names are left out, so what remains are the rows
        // a user can see.
        for (Node* row :
             Node::FindInWorld("UGUI/UILayerPop/FanAndFollow/People/List/Viewport/Content")
                 ->Children())
            if (row->IsActive() && row->Name() == "item(Clone)")
                rows.push_back(row);
        // A greater y is higher up, so sorting from the greatest down puts the top row first.
        std::ranges::sort(rows, std::greater(), [](Node* row) { return row->Position().y; });
        return rows;
    };
    auto nameOf = [](Node* row) { return row->Find("Texts/Name")->Get<engine::Label>()->Text(); };
    // An empty text stands for "no rows yet", so the tour can ask again and again while the list
    // is loading.
    auto first = [&] { return rows().empty() ? std::string() : nameOf(rows().front()); };
    tour.Until([&] { return !first().empty(); }, "the user follows nobody");
    tour.Wait(0.5);
    tour.Picture("follows");
    const std::string before = first();
    // The checks below rest on the name in the bottom row. It has to differ from the top one, and
    // it has to be the first by name, so that each new order brings another row to the top.
    const std::string name = nameOf(rows().back());
    auto sortBy = [&](const std::string& order) {
        tour.Tap("UGUI/UILayerPop/FanAndFollow/Order");
        tour.Wait(0.5);
        tour.Picture("orders");
        tour.Tap("UGUI/UILayerPop/FanAndFollow/Order/List/Viewport/Content/" + order);
    };
    sortBy("By name");
    tour.Until([&] { return first() == name; }, "they don't come by their names");
    sortBy("Followed lately");
    tour.Until([&] { return first() == before; }, "they don't come as before");
    // The first order is back, so the last row is `name` again, and its pin has to lift it over
    // `before`.
    tour.Expect(bool(engine::Touch::Tap(rows().back()->Find("Pin"))),
                "nobody can be put to the top");
    tour.Until([&] { return first() == name; }, "they don't come to the top");
    tour.Picture("another one first");
    tour.Tap("UGUI/UILayerPop/FanAndFollow/SearchName");
    tour.Type(before);
    // The pinned row is on top when the search begins, so this can't come true until the search
    // has taken that row away.
    tour.Until([&] { return first() == before; }, "the search finds others");
    tour.Picture("found");
    DestroyNow(people);
}
