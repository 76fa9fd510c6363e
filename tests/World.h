// World: the fixture of tests that need nodes, frames or services. Each starts in an empty world, before an
// upright screen, whatever ran before it. An error in the log fails the test, unless it said
// ExpectError("part of it").
#pragma once

#include "app/Classes.h"
#include "engine/base/Log.h"
#include "engine/base/Object.h"
#include "engine/gfx/Window.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Scene.h"
#include "tests/LocalServer.h"

#include <gtest/gtest.h>

#include <string>
#include <vector>

class World : public testing::Test {
protected:
    World() {
        engine::DestroyEverything();
        RegisterClasses();
        engine::Window::SetSize(1080, 2400);
        engine::Log::SetQuiet(true);
        sink_ = engine::Log::AddSink([this](engine::Log::Level level, std::string_view line) {
            log.emplace_back(line);
            if (level != engine::Log::Level::Error)
                return;
            auto isPartOf = [&](const auto& part) { return line.contains(part); };
            if (std::ranges::any_of(allowed_, isPartOf))
                return;
            auto expected = std::find_if(expected_.begin(), expected_.end(), isPartOf);
            if (expected == expected_.end())
                ADD_FAILURE() << "unexpected error: " << line;
            else
                expected_.erase(expected);
        });
    }
    ~World() override {
        // As when a scene is left: what stands there may need the services for its end.
        for (const auto& node : engine::Scene::Current().TopNodes())
            engine::DestroyNow(node);
        engine::DestroyEverything();
        for (const std::string& part : expected_)
            ADD_FAILURE() << "no error came with \"" << part << "\"";
        engine::Log::RemoveSink(sink_);
        engine::Log::SetQuiet(false);
    }

    // Exactly one that is still to come.
    void ExpectError(std::string part) { expected_.push_back(std::move(part)); }

    // However many of them come, or none.
    void AllowErrors(std::string part) { allowed_.push_back(std::move(part)); }

    // Frames that last `seconds` together.
    static void Run(double seconds, double frame = 0.02) {
        for (long left = std::lround(seconds / frame); left > 0; --left) {
            LocalServer::TimePasses();
            engine::RunFrame(frame);
        }
    }

    std::vector<std::string> log; // every line since the start

private:
    std::vector<std::string> expected_, allowed_;
    int sink_ = 0;
};
