// What a tap on somebody's icon does, and the effects that people of a scene show.
#include "npc/people/NPCIconComponent.h"

#include "components/effects/EffectorController.h"
#include "components/framework/TriggerExtendComponent.h"
#include "core/events/MessageTypes.h"
#include "engine/draw/Particles.h"
#include "tests/components/Thing.h"
#include "tests/player/OwnAvatar.h"

// Play reads the data anew in each call, so one icon can be led through three states. Goods alone
// show nothing, hasshop opens the showcase, and a timeline with an entry takes precedence over the
// shop.
TEST_F(World, AnIconShowsWhatSomebodySells) {
    auto icon = Create<Node>("npc")->Add<NPCIconComponent>();
    icon->data = Create<ObjComponentConfig::NPCIconSaveData>();
    for (const char* id : {"a", "b", "c"}) {
        icon->data->shopItems.push_back(Create<ObjComponentConfig::ShopItem>());
        icon->data->shopItems.back()->id = id;
    }
    std::string shown;
    Watcher::On(MessageTypes::ShowCommodityShowcase,
                Callback<std::string>([&](const std::string& ids) { shown += ids + ";"; }));
    icon->Play();
    EXPECT_EQ(shown, "") << "they don't sell";
    icon->data->hasshop = true;
    icon->Play();
    // The ids arrive in one message, joined by commas and from the last item to the first.
    EXPECT_EQ(shown, "c,b,a;");
    icon->data->hastimeLine = true;
    icon->data->timeLineData.push_back(Create<npcIcon::NPCICONTimeLineData>());
    icon->Play();
    // The string is unchanged since the call before, which means that no second message was sent.
    EXPECT_EQ(shown, "c,b,a;") << "their story comes first";
}

TEST_F(OwnAvatar, EachTapOnSomebodysIconCounts) {
    auto npc = Create<Node>("npc");
    PlaceThing(npc, "npc",
               R"({"componentkey": "NPCIconSave", "hasshop": true, "shopItems": [{"id": "a"}]})");
    int shown = 0;
    Watcher::On(MessageTypes::ShowCommodityShowcase,
                Callback<std::string>([&](const std::string&) { ++shown; }));
    auto trigger = npc->GetBelow<TriggerExtendComponent>();
    // The counter must equal the number of taps after every round: a trigger that works just once
    // would stay at 1, and a handler added again by a tap would run ahead.
    for (int tap = 1; tap < 4; ++tap) {
        trigger->ExecuteEvent(ComponentClass::NPCIconSave); // as a tap does
        EXPECT_EQ(shown, tap);
    }
}

TEST_F(World, AnEffectIsShownAndHiddenAgain) {
    using namespace AnimatorEditor;
    auto place = Create<Node>("place");
    auto known = Create<Node>("sparks", place);
    // Hidden from the start, so that it can be active later only because the controller switched
    // it on.
    known->SetActive(false);
    auto sparks = known->Add<engine::Particles>();
    auto effect = Create<PersonList>();
    effect->desc = "sparks";
    effect->delaytime = 1;
    effect->isLoop = true;
    known->SetLocalScale(Vector3::One * 3);
    EffectorController::LoadEffector("harp", place, {effect}, true);
    // Half of the delay of one second has passed here; the next check comes at 1.5 seconds.
    Run(0.5);
    EXPECT_FALSE(known->IsActive());
    Run(1);
    EXPECT_TRUE(known->IsActive());
    EXPECT_TRUE(sparks->IsPlaying());
    EXPECT_EQ(known->LocalScale(), Vector3::One * 3) << "no place was set";
    EffectorController::LoadEffector("harp", place, {effect}, true);
    // Showing and hiding follow without a frame between them. The two seconds after that outlast
    // the delay, so a delayed show that was not called off would make the sparks visible again.
    EffectorController::LoadEffector("harp", place, {effect}, false);
    Run(2);
    EXPECT_FALSE(known->IsActive());
    // Thirty calls at steps of 0.05 make 1.5 seconds, more than the delay. If each call began the
    // delay afresh, it would never run out and the effect would stay hidden.
    for (int i = 0; i < 30; ++i) { // as behaviour trees do in each frame
        EffectorController::LoadEffector("harp", place, {effect}, true);
        Run(0.05);
    }
    EXPECT_TRUE(known->IsActive());
}
