// AnySteps: does this and that in an editor, in any order. Each undo has to lead back to what there was before, and each
// redo forth again. Looking changes nothing, and what was saved is the same once it is opened anew.
//
//   AnySteps({.now = &Saved, .step = [](const auto& any) { return Turn(any(4)); }, .undo = &Undo, .redo = &Redo}).Take(25);
//
// SEED=NUMBER goes another way, and STEPS=NUMBER goes as far.
#pragma once

#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <random>
#include <set>

class AnySteps {
public:
    using State = std::multiset<std::string>;            // what there is, thing by thing
    using Any = std::function<int(int)>;                 // a number below that
    using Step = std::function<std::string(const Any&)>; // says what was done
    struct Editor {
        std::function<State()> now;
        Step step; // what follows is left out where there is no such thing
        std::function<void()> undo = {}, redo = {};
        Step look = {};
        std::function<void()> openAnew = {}; // after saving it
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
        const Any any = [this](int end) { return Below(end); };
        for (count = Given("STEPS", count); count > 0 && !testing::Test::HasFailure(); --count) {
            const int what = Below(10);
            if (what < 3 && editor_.undo && !before.empty()) {
                trail_ += ", undo";
                lead(editor_.undo, before, after);
            } else if (what < 5 && !after.empty()) {
                trail_ += ", redo";
                lead(editor_.redo, after, before);
            } else if (what > 7 && editor_.look) {
                trail_ += ", " + editor_.look(any);
                EXPECT_EQ(Between(now, editor_.now()), "") << trail_;
            } else {
                trail_ += ", " + editor_.step(any);
                if (State then = std::exchange(now, editor_.now()); then != now) {
                    before.push_back(std::move(then));
                    after.clear();
                }
            }
        }
        if (editor_.openAnew && !testing::Test::HasFailure()) {
            editor_.openAnew();
            EXPECT_EQ(Between(now, editor_.now()), "") << trail_ << ", opened anew";
        }
    }

private:
    static unsigned Given(const char* name, unsigned otherwise) {
        const char* text = std::getenv(name);
        return text ? unsigned(std::atoi(text)) : otherwise;
    }
    int Below(int end) { return int(random_() % unsigned(end)); }
    static std::string Between(const State& wanted, const State& is) {
        std::vector<std::string> gone, more;
        std::ranges::set_difference(wanted, is, std::back_inserter(gone));
        std::ranges::set_difference(is, wanted, std::back_inserter(more));
        const auto count = std::max(gone.size(), more.size());
        gone.resize(count);
        more.resize(count);
        std::string all;
        for (std::size_t i = 0; i < count; ++i) {
            const auto at = std::ranges::mismatch(gone[i], more[i]).in1 - gone[i].begin();
            const auto from = std::size_t(std::max(at - 40, std::ptrdiff_t(0)));
            all += Format("\nwas ...{0}\n is ...{1}", gone[i].substr(from, 120),
                          more[i].substr(from, 120));
        }
        return all;
    }

    Editor editor_;
    std::mt19937 random_;
    std::string trail_;
};
