/*
 * Checks bundles built in memory: how their contents are found by name, how long a sprite outlives
 * its bundle, and what damaged data gives. Each bundle is written with BundleWriter and opened
 * from its bytes, so no server or file is needed. The last test counts how often a content source
 * is asked to list its folders.
 */
#include "assets/cache/AssetBundle.h"

#include "engine/AssetUse.h"
#include "engine/files/BundleWriter.h"
#include "engine/image/Image.h"
#include "engine/ui/Picture.h"
#include "tests/models/GltfText.h"
#include "tests/ui/Screen.h"

using engine::Picture, engine::Sprite;

// A template brings what lies beside it, and lives on as long as it shows after the bundle was closed.
TEST_F(Screen, BundlesBringTemplatesWithAllTheyNeed) {
    engine::BundleWriter writer({.main = "models/cars/Bus.yaml", .path = "assets/cars/bus.prefab"});
    writer.Add("models/cars/Bus.yaml",
               "/Body: {PlacedModel.model: models/cars/body}\n/Sign: {picture: cars/line}\n");
    writer.Add("models/cars/body.glb", GltfText().Binary());
    writer.Add("pictures/cars/line.png", *engine::Image(8, 4).ToPng());
    std::string bytes = *writer.Finish();

    auto bundle = AssetBundle::Open(bytes);
    ASSERT_TRUE(bundle);
    // The bare name in small letters, as written, the end of the path inside, and the path given
    // to the writer have to lead to the same template.
    for (const char* name : {"bus", "Bus", "cars/Bus.yaml", "assets/cars/bus.prefab"}) {
        auto bus = bundle->Build(name, top);
        ASSERT_TRUE(bus) << name;
        EXPECT_TRUE(bus->Find("Body")->Children().size()) << name;
        DestroyNow(bus);
    }
    // "us" ends the name "bus", but a name must match from the start of a path part.
    EXPECT_FALSE(bundle->Build("us", top));
    EXPECT_FALSE(bundle->Load<Sprite>("bus")) << "it is no picture";

    auto sprite = bundle->Load<Sprite>("line");
    ASSERT_TRUE(sprite);
    auto picture = Make<Picture>("picture", top, {0, 0, 10, 10});
    picture->SetSprite(sprite);
    Run(0.04);
    // Empties the reference to the bundle too, while the picture holds on to the sprite.
    bundle->Unload();
    Run(0.04);
    EXPECT_FALSE(bundle);
    EXPECT_TRUE(sprite && sprite->texture) << "it still shows";
    EXPECT_EQ(AssetBundle::Open(bytes)->Load<Sprite>("line"), sprite) << "and isn't loaded twice";
}

TEST_F(World, DamagedBundlesAreNone) {
    EXPECT_FALSE(AssetBundle::Open("no bundle"));
    // One line in the log for the damaged data, no more.
    EXPECT_EQ(log.size(), 1u);
}

// Rooms take hundreds of things out of what the client brings, and listing them all takes longer than making one.
TEST_F(Screen, WhatTheClientBringsIsListedOnce) {
    struct Asked final : engine::ContentSource {
        using ContentSource::ContentSource;
        bool Has(const std::string&) const override { return false; }
        Result<std::string> Read(const std::string&) const override {
            return engine::Failure("it is empty");
        }
        std::vector<std::string> Names(const std::string& folder) const override {
            // Counts only the listing of models/, so that other folders don't disturb the number.
            // The counter is mutable because Names is const.
            listed += folder == "models/";
            return {};
        }
        mutable int listed = 0;
    };
    auto asked = std::make_shared<Asked>("asked");
    engine::Content::Add(asked, engine::Content::Place::AfterInstalled);
    for (const char* name : {"stool", "lamp", "stage"})
        EXPECT_TRUE(AssetBundle::OpenInstalled(name)->Build(name, top));
    // Three builds share one listing, though the source was added just before them.
    EXPECT_EQ(asked->listed, 1);
}
