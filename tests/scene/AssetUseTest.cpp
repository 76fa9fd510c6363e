/*
 * Checks what keeps a loaded or created asset alive and what lets it go. The fixture writes a few
 * tiny pictures, a material, a model and a template to a temporary folder and adds it as a content
 * source. The tests fetch assets by name, give them to pictures, fields, the sky or built models,
 * sweep the unused ones away, and then look at their Refs, which turn false once an object is
 * gone. A Ref in a test's own variable doesn't count as a use. A sweep spares what was asked for
 * in the same frame, so frames have to pass before it.
 */
#include "engine/AssetUse.h"

#include "engine/base/MainThread.h"
#include "engine/draw/Environment.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/image/Image.h"
#include "engine/models/Model.h"
#include "engine/scene/Assets.h"
#include "engine/scene/Held.h"
#include "engine/templates/Template.h"
#include "engine/ui/Picture.h"
#include "tests/TemporaryFolder.h"
#include "tests/models/GltfText.h"
#include "tests/ui/Screen.h"

using namespace engine;

namespace {

// Holds sprites in a described list, for the case of assets that nothing but a behaviour's field
// uses.
class Wardrobe : public Behaviour {
    DESCRIBED(Wardrobe)
    List<Ref<Sprite>> sprites;
};
DESCRIBE(Wardrobe, Behaviour, FIELDS(sprites))

class AssetUseTest : public Screen {
protected:
    AssetUseTest() {
        for (const char* name : {"a", "b", "c"})
            (void)Files::Write(folder / "pictures/test/" + name + ".png", *Image(4, 4).ToPng());
        (void)Files::Write(folder / "materials/test.yaml", "shader: surface\n_BaseMap: test/c\n");
        (void)Files::Write(folder / "models/test.glb", GltfText().Binary());
        (void)Files::Write(folder / "pictures/weaves/weaves.yaml", "felt: {on: [red]}\n");
        (void)Files::Write(folder / "templates/Test.yaml", "picture: test/a\n");
        // The folder's layout gives the names: pictures/test/a.png is found as "test/a", both as a
        // Sprite and as a Texture, and materials/test.yaml as the Material "test".
        Content::Add(std::make_shared<FolderSource>(folder.Path()),
                     Content::Place::BeforeInstalled);
        Run(0.02); // so that the frame in which they are asked for is over
    }
    // The first frame ends the one in which the test asked for its assets, since the sweep would
    // spare them otherwise. The Refs are read after one more frame.
    static void LetGo() {
        Run(0.02);
        LetGoOfUnusedAssets();
        Run(0.02);
    }
    TemporaryFolder folder;
};

} // namespace

TEST_F(AssetUseTest, WhatShowsStaysAndTheRestGoes) {
    auto picture = Make<Picture>("picture", top, {0, 0, 10, 10});
    auto shown = *FindAsset<Sprite>("test/a");
    auto unused = *FindAsset<Sprite>("test/b");
    auto unusedTexture = *FindAsset<Texture>("test/b");
    picture->SetSprite(shown);
    EXPECT_EQ(*FindAsset<Sprite>("test/a"), shown) << "loaded once";
    // This sweep runs in the very frame that asked for test/b, so it has to spare it.
    LetGoOfUnusedAssets();
    Run(0.02);
    EXPECT_TRUE(unused) << "somebody may be about to use what was just asked for";

    LetGo();
    EXPECT_TRUE(shown && shown->texture);
    EXPECT_FALSE(unused || unusedTexture);
    EXPECT_EQ(*FindAsset<Sprite>("test/a"), shown);
    EXPECT_TRUE(*FindAsset<Sprite>("test/b")) << "it comes again";

    // The picture drops the shown sprite here and makes one around the texture. So the old sprite
    // loses its last user, while the texture is kept through the new one.
    picture->SetTexture(*FindAsset<Texture>("test/b")); // by a sprite of its own
    LetGo();
    EXPECT_FALSE(shown);
    EXPECT_TRUE(picture->Texture());
    // This sprite was made by the picture and not loaded by name, yet it has to go as well once
    // the picture shows nothing.
    auto left = picture->Sprite();
    picture->SetTexture({});
    LetGo();
    EXPECT_FALSE(left);
}

TEST_F(AssetUseTest, LargePicturesComeLaterUnlessTheyAreThereAlready) {
    std::vector<Ref<Sprite>> came;
    Callback<Result<Ref<Sprite>>> take([&](const auto& sprite) { came.push_back(*sprite); });
    auto isThere = [&](std::size_t count) { return came.size() == count; };
    FindSpriteLater("test/a", take);
    // A second request while the first is still loading gets its own answer, with the same sprite.
    FindSpriteLater("test/a", take);
    EXPECT_TRUE(came.empty());
    EXPECT_TRUE(MainThread::DrainUntil([&] { return isThere(2); }));
    // The sprite is loaded by now, so the callback runs within the call and nothing is drained
    // before the count is checked.
    FindSpriteLater("test/a", take);
    ASSERT_TRUE(isThere(3)) << "at once";
    EXPECT_TRUE(came[0] == came[1] && came[1] == came[2] &&
                came[0] == *FindAsset<Sprite>("test/a"));
    LetGo();
    EXPECT_FALSE(came[0]);
    FindSpriteLater("test/nothing", [&](const auto& sprite) { EXPECT_FALSE(sprite); });
}

TEST_F(AssetUseTest, PagesOpenBeforeTheirLatePictures) {
    (void)Files::Write(folder / "templates/Late.yaml", "late-picture: test/a\n");
    // The page is returned with its picture still empty; the sprite arrives with work that the
    // main thread drains afterwards.
    auto page = BuildTemplate("Late", top);
    auto picture = page->Get<Picture>();
    EXPECT_FALSE(picture->Sprite());
    EXPECT_TRUE(MainThread::DrainUntil([&] { return bool(picture->Sprite()); }));
}

TEST_F(AssetUseTest, FieldsMaterialsAndModelsKeepWhatTheyNeed) {
    auto wardrobe = Create<Node>("wardrobe")->Add<Wardrobe>();
    wardrobe->sprites = {*FindAsset<Sprite>("test/a"), *FindAsset<Sprite>("test/b")};
    auto material = *FindAsset<Material>("test");
    // The sky is the material's user here, and through the material its _BaseMap texture, test/c,
    // has to stay too.
    Environment::Now().sky = material;
    auto model = *FindAsset<Model>("models/test");
    auto body = model->Build();
    LetGo();
    EXPECT_TRUE(wardrobe->sprites[0] && wardrobe->sprites[1]);
    EXPECT_TRUE(material && material->GetTexture("_BaseMap"));
    EXPECT_TRUE(model) << "its mesh is shown";
    EXPECT_TRUE(model->Materials()[0]->GetTexture("_Weave")) << "and what it is made of";

    {
        std::vector<Held<Sprite>> held = {*FindAsset<Sprite>("test/c")};
        // Unlike a Ref, a Held keeps its asset by itself. Copying it and erasing the first one
        // leaves a single holder, so this fails if copies, moves and ends aren't counted right.
        held.push_back(held[0]);
        held.erase(held.begin());
        LetGo();
        EXPECT_TRUE(held[0] && held[0]->texture);
        // A second sweep shows that the hold doesn't wear off after the first.
        LetGo();
        EXPECT_TRUE(held[0]);
    }

    DestroyNow(body);
    Environment::Now().sky = {};
    DestroyNow(wardrobe);
    LetGo();
    EXPECT_FALSE(model || material);
}

TEST_F(AssetUseTest, GivenUpThingsEndWithTheirLastUser) {
    auto picture = Make<Picture>("picture", top, {0, 0, 10, 10});
    // Textures made with Create are left alone by the sweep until LetGoOf gives them up.
    auto worn = Create<Texture>(TextureInfo{.width = 4, .height = 4});
    auto other = Create<Texture>(TextureInfo{.width = 4, .height = 4});
    picture->SetTexture(worn);
    LetGo();
    EXPECT_TRUE(other) << "nobody gave it up";
    // Both are given up, but the picture still shows one of them. That one lives until the picture
    // is destroyed, the other ends within a frame.
    LetGoOf(worn);
    LetGoOf(other);
    Run(0.02);
    EXPECT_TRUE(worn);
    EXPECT_FALSE(other);
    DestroyNow(picture);
    LetGo();
    EXPECT_FALSE(worn);
}

TEST_F(AssetUseTest, PagesThatComeAndGoLeaveNothingBehind) {
    auto visit = [&] {
        auto page = BuildTemplate("Test", top);
        Run(0.02);
        EXPECT_TRUE(page->Get<Picture>()->Texture());
        DestroyNow(page);
        LetGo();
    };
    // What the first visit loads may stay, so the count starts after it. If a visit left one
    // object behind, the twenty that follow would show it as 20 too many.
    visit();
    int before = Object::Count();
    for (int i = 0; i < 20; ++i)
        visit();
    EXPECT_EQ(Object::Count(), before);
}
