// Screen: the fixture of UI tests: a canvas of 1080 x 2400 units on a screen of as many pixels, and
// boxes to put into it.
#pragma once

#include "engine/gfx/Paint.h"
#include "engine/input/PointerEvent.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/Visual.h"
#include "tests/World.h"

// The plainest Visual; it counts how often it is asked for its shapes.
class Box : public engine::Visual {
    DESCRIBED(Box)
    int drawn = 0;

protected:
    void Draw(engine::Paint& paint) override {
        ++drawn;
        paint.Add({.area = Area(), .colour = Colour()});
    }
};

// Handles what a button does, and writes down what it hears as "down name".
class PressBox : public Box, public engine::PointerHandler {
    DESCRIBED(PressBox)
    void OnPointerDown(const engine::PointerEvent&) override { Hear("down"); }
    void OnPointerUp(const engine::PointerEvent&) override { Hear("up"); }
    void OnPointerClick(const engine::PointerEvent& event) override {
        Hear(event.clickCount > 1 ? "double click" : "click");
    }
    void Hear(std::string_view what) {
        heard +=
            std::string(heard.empty() ? "" : ", ") + std::string(what) + " " + ThisNode().Name();
    }
    static inline std::string heard;
};

class Screen : public World {
protected:
    Screen() : top(engine::Create<engine::Node>("Screen")) {
        top->Add<engine::Canvas>();
        PressBox::heard.clear();
    }

    // `area` counts from the parent's lower left corner.
    template <class T = Box>
    engine::Ref<T> Make(const char* name, const engine::Ref<engine::Node>& parent,
                        engine::Rect area) {
        auto node = engine::Create<engine::Node>(name, parent);
        auto made = node->Add<T>();
        Place(*node, area);
        return made;
    }
    static void Place(engine::Node& node, engine::Rect area) {
        auto& rectangle = node.AddRectangle();
        rectangle.SetAnchors({}, {});
        rectangle.SetPivot({});
        rectangle.SetAnchoredPosition(area.Low());
        rectangle.SetSize(area.Size());
    }
    // Fails the test when the tap doesn't reach the node, and tells what is in its way.
    static void Tap(const engine::Ref<engine::Node>& node) {
        auto tapped = engine::Touch::Tap(node);
        EXPECT_TRUE(tapped) << tapped.error();
    }
    static std::string Heard() { return std::exchange(PressBox::heard, {}); }

    engine::Ref<engine::Node> top;
};
