// Things from the catalogue that are more than furniture: they follow the finger, are put down, and taken away again.
#include "building/BuildObjectType.h"
#include "core/module/HEventMain.h"
#include "home/musicbox/MusicBoxBar3D.h"
#include "home/musicbox/MusicBoxObject.h"
#include "home/placed/MessagePanObject.h"
#include "home/placed/PointBtnBar.h"
#include "proto/records/ItemData.h"
#include "scene/RefreshSceneSpawn.h"
#include "scene/document/CustomScenesData.h"
#include "scene/document/ElementData.h"
#include "tests/player/OwnAvatar.h"

namespace {

// Lays things down and counts the button bars they bring up. Place makes a thing of a given
// category, inits it and hands it to the shared spawn. Shown then counts the active bars of one
// type, and the tests count again after taking things away or hiding them.
class PlacedThingsTest : public OwnAvatar {
protected:
    PlacedThingsTest() {
        AllowErrors("scene/"); // no server answers here
        scene_->my_scene = 1;
        spawn = Create<Node>("scene")->Add<RefreshSceneSpawn>();
        spawn->Inti(scene_, {});
    }
    Ref<BuildObject> Place(const char* category) {
        auto data = Create<ItemData>();
        data->scene_id = "home";
        data->elementData = Create<ElementData>();
        data->elementData->element_id = "9";
        data->elementData->element_category = category;
        auto node = Create<Node>("thing");
        // The child is there before CheckObjType and Init run, so both work on a complete node.
        Create<Node>("display_notice", node);
        auto build = BuildObjectType::CheckObjType(node, data, true);
        build->Init(data);                // under the finger
        spawn->AddFloorBuild(node, data); // and down
        Run(0.1);
        return build;
    }
    template <class T>
    static int Shown() {
        // IsActive() adds 1 or 0, so two active bars and an inactive one give 2. Hidden and
        // destroyed bars look the same to this count.
        int shown = 0;
        for (const auto& bar : Node::FindBehaviours<T>())
            shown += bar->ThisNode().IsActive();
        return shown;
    }
    Ref<RefreshSceneSpawn> spawn;

private:
    Shared<CustomScenesData> scene_ = Create<CustomScenesData>();
};

} // namespace

TEST_F(PlacedThingsTest, EachHasOneSetOfButtonsWhichGoesWithIt) {
    auto box = Place("123"), guestbook = Place("121");
    EXPECT_EQ(Shown<Mox_HL::MusicBoxBar3D>(), 1);
    EXPECT_EQ(Shown<Mox_HL::PointBtnBar>(), 2);
    spawn->RemoveFloorBuild(box); // an undo may bring it back
    // The box left through RemoveFloorBuild with its node kept for an undo, while here the node
    // itself goes. Either way the bars must go too.
    DestroyNow(&guestbook->ThisNode());
    Run(0.1);
    EXPECT_EQ(Shown<Mox_HL::MusicBoxBar3D>(), 0);
    EXPECT_EQ(Shown<Mox_HL::PointBtnBar>(), 0);
}

// Seen from above, no buttons show; an undo may bring things back there.
TEST_F(PlacedThingsTest, WhatComesBackShowsItsButtonsOnceAllDo) {
    using enum Mox_HL::EventType;
    auto show = [](bool on) {
        for (auto kind : {SetHomeMusicBox, SetHomeMessageObj})
            Mox_HL::HEventMain::Send(kind, on);
    };
    auto count = [] { return Shown<Mox_HL::MusicBoxBar3D>() + Shown<Mox_HL::PointBtnBar>(); };
    const std::vector things = {Place("123"), Place("121")};
    show(false);
    // Each thing is hidden and then shown again, so it ends up visible while its buttons are still
    // switched off. Coming back must not switch them on.
    for (const auto& thing : things)
        for (bool isHidden : {true, false})
            thing->HideModel(isHidden);
    EXPECT_EQ(count(), 0);
    show(true);
    // One MusicBoxBar3D and two PointBtnBar make 3; a bar made twice by the hiding and showing
    // would give more. No frames run after the event, so the bars must answer it at once.
    EXPECT_EQ(count(), 3);
}
