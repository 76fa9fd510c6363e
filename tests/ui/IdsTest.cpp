#include "app/Classes.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/EnumgGameProxy.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/MissingClasses.h"

#include <gtest/gtest.h>

using brask::events::GameCustomEvent;
using brask::uikit::MissingClasses;

// Every id leads somewhere: to a class, to the scripts, or onto the list of what is still to come.
TEST(Ids, EachNameHasExactlyOneEntry) {
    RegisterClasses();
    for (const auto* names : {&NamesOf(EnumUIView{}), &NamesOf(EnumUIController{}),
                              &NamesOf(EnumgGameProxy{}), &NamesOf(EnumGameModel{})})
        for (const auto& [id, name] : names->Values()) {
            int entries = (Type::Find(name) != nullptr) + MissingClasses::IsOfScripts(name) +
                          MissingClasses::IsToCome(name);
            EXPECT_EQ(entries, 1) << names->Name() << " " << id << " " << name;
        }
}

// Servers and scripts know these numbers.
TEST(Ids, HaveTheirNumbers) {
    struct {
        std::string_view name;
        long long expected, actual;
    } cases[] = {
        {"ChannelLoginView", 43, int(EnumUIView::ChannelLoginView)},
        {"MoreView", 234, int(EnumUIView::MoreView)},
        {"UIJumpToShopController", 197, int(EnumUIController::UIJumpToShopController)},
        {"AccusationController", 208, int(EnumUIController::AccusationController)},
        {"ParkourProxy", 59, int(EnumgGameProxy::ParkourProxy)},
        {"TaskFunModel", 61, int(EnumGameModel::TaskFunModel)},
        {"DEFAULT", -1, int(GameCustomEvent::DEFAULT)},
        {"OPEN_LOGIN_VIEW", 3, int(GameCustomEvent::OPEN_LOGIN_VIEW)},
        {"LandScapeChange", 288, int(GameCustomEvent::LandScapeChange)},
        {"OPEN_NewbieGuide_VIEW", 364, int(GameCustomEvent::OPEN_NewbieGuide_VIEW)},
        {"SHOW_OTHER_PAGE_RAY", 527, int(GameCustomEvent::SHOW_OTHER_PAGE_RAY)},
    };
    for (const auto& one : cases)
        EXPECT_EQ(one.actual, one.expected) << one.name;
}
