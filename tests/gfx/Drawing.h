// Drawing: the fixture of tests that look at pixels, on a small screen that starts out white.
#pragma once

#include "engine/gfx/Graphics.h"
#include "engine/gfx/PaintList.h"
#include "tests/World.h"

class Drawing : public World {
protected:
    static constexpr int Width = 100, Height = 80;

    Drawing() {
        auto started =
            engine::Graphics::Start({engine::Graphics::Kind::OffScreen, Width, Height, ""});
        EXPECT_TRUE(started) << started.error();
        Clear();
    }
    ~Drawing() override { engine::Graphics::Stop(); }

    static void Clear() {
        engine::Graphics::BeginFrame();
        engine::Graphics::Clear(engine::Colour::White);
    }
    static void Show(engine::PaintList& list) { list.Draw(engine::Graphics::PixelSpace()); }

    // "RRGGBB" of one pixel, counted from the lower left corner.
    static std::string At(int x, int y) {
        std::vector<std::uint8_t> pixel = engine::Graphics::Target()->Read(x, y, 1, 1);
        return engine::Colour::FromBytes(pixel[0], pixel[1], pixel[2]).ToHex().substr(0, 6);
    }
    static std::vector<std::uint8_t> Pixels() { return engine::Graphics::Target()->Read(); }
};
