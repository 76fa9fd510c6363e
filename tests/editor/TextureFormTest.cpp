// The panel with other surfaces for a wall or a floor.
#include "building/BuildObject.h"
#include "building/LookStep.h"
#include "building/OperatingStepManager.h"
#include "components/boards/drawing/MoxColorPick.h"
#include "editor/bars/BuildTextureBar.h"
#include "editor/textures/SceneTextureView.h"
#include "editor/textures/textureitem.h"
#include "proto/records/ItemData.h"
#include "scene/document/ElementData.h"
#include "tests/TemplateText.h"
#include "tests/net/Api.h"

using TextureFormTest = Api;

// A wall's bar is shown in the surface panel with two prepared lists, then the wall gets a colour
// and loses it again by undoing.
TEST_F(TextureFormTest, WhatCoversAWallShowsAndCanBeTakenOff) {
    auto form = BuildText("{use: Editor/Tools, SceneDecorateView: }", At("UGUI/UGUIRoot"))
                    ->FindDeep("scenetextureview")
                    ->Get<SceneTextureView>();
    auto wall = Create<Node>("wall")->Add<BuildObject>();
    wall->mbuildata = Create<ItemData>();
    wall->mbuildata->elementData = Create<ElementData>();
    auto bar = Create<Node>("bar");
    bar->SetActive(false);
    bar->Add<BuildTextureBar>()->m_mbuild = wall;
    answers = {R"({"code": "0", "mapping": []})",
               R"({"code": "0", "mapping": [{"mapping_list": [{"id": "oak"}]}]})"};
    // The panel shows one cell more than the server lists: 0 + 1 for the empty answer, 1 + 1 once
    // oak is there.
    for (std::size_t surfaces : {1, 2}) {
        form->ShowSpecialElement(bar->Get<BuildTextureBar>());
        AwaitAnswers();
        EXPECT_EQ(form->ThisNode().GetAllBelow<textureitem>().size(), surfaces);
    }

    auto palette = form->ThisNode().GetBelow<MoxColorPick>(engine::Inactive::Include);
    const Colour red(1, 0, 0);
    // The change runs inside Take, which records it as a step; without that Revoke would have
    // nothing to undo. The palette must follow both ways, to red and back to its first colour.
    LookStep::Take({wall}, [&] { wall->SaveMaterial(red); });
    EXPECT_EQ(palette->Picked().ToHex(), red.ToHex());
    OperatingStepManager::Revoke();
    EXPECT_EQ(palette->Picked().ToHex(), ColourPicker::AtFirst.ToHex());
}
