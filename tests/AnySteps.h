// AnySteps: does this and that in an editor, in any order. Each undo has to lead back to what there was before, and each
// redo forth again.
//
//   AnySteps({.now = &Saved, .step = [](const auto& any) { return Turn(any(4)); }, .undo = &Undo, .redo = &Redo}).Take(25);
//
// SEED=NUMBER goes another way, and STEPS=NUMBER goes as far.
#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <map>
#include <random>

class AnySteps {
public:
    using State = std::map<std::string, std::string>; // what there is, by the names of the things
    using Any = std::function<int(int)>;              // a number below that
    struct Editor {
        std::function<State()> now;
        std::function<std::string(const Any&)> step; // says what was done
        std::function<void()> undo, redo;
    };
    explicit AnySteps(Editor editor) : editor_(std::move(editor)), random_(Given("SEED", 3)) {}

    void Take(unsigned count) {
        std::vector<State> before; // of what can be undone, the last one at the end
        std::vector<State> after;  // of what was undone since the last step
        State now = editor_.now();
        auto lead = [&](const auto& way, std::vector<State>& from, std::vector<State>& to) {
            way();
            to.push_back(std::exchange(now, editor_.now()));
            EXPECT_EQ(Between(from.back(), now), "") << trail_;
            from.pop_back();
        };
        for (count = Given("STEPS", count); count > 0 && !testing::Test::HasFailure(); --count) {
            const int what = Below(10);
            if (what < 3 && !before.empty()) {
                trail_ += ", undo";
                lead(editor_.undo, before, after);
            } else if (what < 5 && !after.empty()) {
                trail_ += ", redo";
                lead(editor_.redo, after, before);
            } else {
                trail_ += ", " + editor_.step([this](int end) { return Below(end); });
                if (State then = std::exchange(now, editor_.now()); then != now) {
                    before.push_back(std::move(then));
                    after.clear();
                }
            }
        }
    }

private:
    static unsigned Given(const char* name, unsigned otherwise) {
        const char* text = std::getenv(name);
        return text ? unsigned(std::atoi(text)) : otherwise;
    }
    int Below(int end) { return int(random_() % unsigned(end)); }
    static std::string Between(const State& wanted, const State& is) {
        std::string all;
        for (const auto& [thing, text] : wanted) {
            auto found = is.find(thing);
            const std::string now = found == is.end() ? "gone" : found->second;
            const auto [a, b] = std::ranges::mismatch(text, now);
            const auto at = std::size_t(std::max(a - text.begin() - 40, std::ptrdiff_t(0)));
            if (a != text.end() || b != now.end())
                all += Format("\n{0} was ...{1}\n  is ...{2}", thing, text.substr(at, 120),
                              now.substr(std::min(at, now.size()), 120));
        }
        for (const auto& [thing, text] : is)
            if (!wanted.contains(thing))
                all += Format("\n{0} is there", thing);
        return all;
    }

    Editor editor_;
    std::mt19937 random_;
    std::string trail_;
};
