/*
 * Taps its way through the running program and notes what comes of it. Begin calls start_ and then
 * runs TapAll, which wanders on, or ComeBack, which also checks the ways back, until time is up,
 * the whereabouts change or something throws; then it starts again. Both choose targets by the
 * tallies in taps_, seen_ and leads_, which outlast a restart, so each round goes on with what is
 * still new. Tap compares pages and visuals before and after to tell whether anything happened.
 */
#include "tour/Crawler.h"

#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/input/Focus.h"
#include "engine/input/PointerCalls.h"
#include "engine/input/Pointers.h"
#include "engine/input/Touch.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "room/Whereabouts.h"
#include "tour/Trail.h"
#include "ui/widgets/BackKey.h"

#include <chrono>

using engine::Touch;

// All that pages draw: words, pictures, colours, places.
using Look = std::map<engine::ObjectId, std::string>;
// Makes one line of text per visible visual, under its id, so that two looks can be compared entry
// by entry. What has faded below 0.05 is left out and so counts as gone.
static Look LookNow() {
    Look look;
    for (const auto& visual : Node::FindBehaviours<engine::Visual>()) {
        const Node& node = visual->ThisNode();
        const float alpha = engine::CanvasGroup::At(node).alpha;
        if (!node.HasRectangle() || alpha < 0.05f)
            continue;
        const auto colour = visual->Colour();
        const auto place = node.PointToWorld({});
        auto& text = look[visual->Id()];
        // Colours count in steps of a twentieth, places in whole units, since / 20 and * 20 cancel
        // out. A red of 0.52 and one of 0.54 both give 10, and a move from 3.2 to 3.9 doesn't
        // show.
        for (float part :
             {colour.r, colour.g, colour.b, colour.a * alpha, place.x / 20, place.y / 20})
            text += Format("{0} ", int(part * 20));
        if (auto* label = dynamic_cast<engine::Label*>(visual.Get()))
            text += label->Text();
        // The address stands for the picture: another texture shows as a change, new pixels in the
        // same one don't.
        if (auto* picture = dynamic_cast<engine::Picture*>(visual.Get()))
            text += ToText(reinterpret_cast<std::uintptr_t>(picture->Texture().Get()));
    }
    return look;
}

// What has moved by itself before doesn't count.
static bool HasChanged(const Look& earlier, const Look& before, const Look& now) {
    auto differs = [](const Look& from, const Look& to, auto id) {
        auto a = from.find(id), b = to.find(id);
        return (a == from.end()) != (b == to.end()) || (a != from.end() && a->second != b->second);
    };
    // With texts 8, 10, 12 in the three looks a visual was moving already and is ignored; 10, 10,
    // 12 is a change.
    auto isChange = [&](const auto& one) {
        return differs(before, now, one.first) && !differs(earlier, before, one.first);
    };
    // The first search finds what changed or appeared, the second what vanished and is no longer
    // in now.
    return std::ranges::any_of(now, isChange) || std::ranges::any_of(before, isChange);
}

// A page is an active child of a layer below UGUI that has something to draw and isn't faded out.
// UGUI has to be in the world.
static std::set<std::string> Pages() {
    std::set<std::string> pages;
    for (const Node* layer : Node::FindInWorld("UGUI")->Children())
        for (const Node* page : layer->Children())
            if (page->IsActive() && page->GetBelow<engine::Visual>() &&
                engine::CanvasGroup::At(*page).alpha > 0.05f)
                pages.insert(page->Name());
    return pages;
}

static std::string Join(const std::set<std::string>& names) {
    std::string all;
    for (const auto& name : names)
        all += " " + name;
    return all;
}

static std::string WithoutNumbers(std::string text) { // they change by themselves
    // "Coins 120" and "Coins 95" become the same name, so a new amount doesn't make a new target.
    // The unsigned char matters, because isdigit is undefined for negative values.
    std::erase_if(text, [](unsigned char c) { return std::isdigit(c); });
    std::ranges::replace(text, '\n', ' ');
    return text;
}

static void PressBack(Tour& tour) {
    for (auto kind : {engine::InputEvent::Kind::KeyDown, engine::InputEvent::Kind::KeyUp}) {
        engine::Pointers::Handle({.kind = kind, .key = engine::Key::Back});
        tour.Wait(0.1);
    }
}

// The file is opened to append, so notes of earlier runs stay. The sink puts warnings and errors
// of the log between the taps, next to the one that caused them.
Crawler::Crawler(Tour& tour, std::function<void()> start)
    : tour_(tour), start_(std::move(start)), list_(tour.Folder() + "/taps.txt", std::ios::app),
      sink_(Log::AddSink([this](Log::Level level, std::string_view text) {
          if (level != Log::Level::Info)
              Note((level == Log::Level::Error ? "ERROR " : "warning ") + std::string(text));
      })) {}

// The sink holds this and writes to list_, so it has to go before the members do.
Crawler::~Crawler() { Log::RemoveSink(sink_); }

void Crawler::Note(const std::string& what, std::string_view picture) {
    list_ << what << std::endl; // also before a crash
    if (!picture.empty())
        tour_.Picture(picture);
}

Crawler::Target Crawler::Describe(Node& node) {
    Target target;
    target.node = Ref<Node>(&node);
    std::vector<std::string> names;
    for (Ref<Node> up = target.node; up; up = up->Parent())
        names.push_back(up->Name());
    // names runs from the node up to the root. Below UGUI the root and the layer are dropped,
    // elsewhere just the root, but one name stays. Ok, HomeView, a layer, UGUI leaves Ok and
    // HomeView: the page is HomeView, the path "HomeView/Ok".
    names.resize(names.size() -
                 std::min<std::size_t>(names.size() - 1, names.back() == "UGUI" ? 2 : 1));
    target.page = names.back();
    for (const auto& name : names)
        target.path = WithoutNumbers(name) + (target.path.empty() ? "" : "/") + target.path;
    auto label = node.GetBelow<engine::Label>();
    target.name =
        target.path + " \"" + (label ? WithoutNumbers(label->Text().substr(0, 40)) : "") + '"';
    return target;
}

std::vector<Crawler::Target> Crawler::Targets() {
    std::vector<Target> all;
    engine::VisitWorld(engine::Inactive::Skip, [&](engine::Behaviour& behaviour) {
        Node& node = behaviour.ThisNode();
        auto control = node.Get<engine::Control>();
        // A node is visited once for each of its behaviours; comparing with the last target keeps
        // it from being listed again. Nodes without a Control count if they handle clicks.
        if ((all.empty() || all.back().node != Ref<Node>(&node)) &&
            (!control || control->IsInteractable()) &&
            engine::Handles(node, engine::PointerHandler::Click))
            all.push_back(Describe(node));
        return false;
    });
    // Yes to a question ends what was begun, or the account; a film takes minutes.
    std::erase_if(all, [](const Target& target) {
        return target.path == "hintbillboard/GB/Sure" || target.path.ends_with("/recordbtn");
    });
    return all;
}

// Rows of a list share a path, so after four taps on that path the rest of the list is no longer
// new, whatever it says.
bool Crawler::IsNew(const Target& target) const {
    constexpr int Rows = 4;
    auto rows = taps_.find(target.path);
    return !taps_.contains(target.name) && (rows == taps_.end() || rows->second < Rows);
}

// Having led somewhere means one tap already, so Times leaves one more, and just if a page behind
// it still has something new. The nodes in seen_ may be gone; only their names and paths are used
// here.
bool Crawler::LeadsOn(const Target& target) {
    constexpr int Times = 2;
    auto hasNew = [&](const std::string& page) {
        return std::ranges::any_of(seen_[page], [&](const auto& one) { return IsNew(one.second); });
    };
    return leads_.contains(target.name) && taps_[target.name] < Times &&
           std::ranges::any_of(leads_[target.name], hasNew);
}

// What came last lies on top. Ways back come last.
Crawler::Target Crawler::Next() {
    // Tries in turn what is new and in reach, what is new but has to be scrolled to, what leads to
    // pages with something new, and the way back. A Target without a node means that none of these
    // is there.
    auto targets = Targets();
    std::ranges::reverse(targets);
    for (const auto& target : targets)
        seen_[target.page].emplace(target.name, target);
    auto isNew = [&](const Target& target) {
        return IsNew(target) && !target.node->Get<BackKey>();
    };
    for (const auto& target : targets)
        if (isNew(target) && Touch::CanReach(target.node))
            return target;
    // Scrolling and waiting let the world go on, and nodes may vanish meanwhile, so each is asked
    // for again before use.
    for (const auto& target : targets)
        if (auto scroll = target.node ? target.node->GetAbove<engine::ScrollView>() : nullptr;
            scroll && isNew(target)) {
            scroll->ScrollTo(*target.node);
            tour_.Wait(0.1);
            if (target.node && Touch::CanReach(target.node)) {
                tour_.Wait(1); // what still moves counts for nothing
                return target;
            }
        }
    for (const auto& target : targets)
        if (target.node && LeadsOn(target) && Touch::CanReach(target.node))
            return target;
    auto back = BackKey::Button();
    return back ? Describe(back->ThisNode()) : Target();
}

bool Crawler::Tap(const Target& target) {
    // Noted and counted before the tap, so that something that throws isn't new after the restart
    // and can't stop the crawl there again.
    Note(target.name);
    ++taps_[target.name];
    ++taps_[target.path];
    const auto pages = Pages();
    // Two looks 0.3 seconds apart show what moves without a tap, for HasChanged to ignore.
    const auto earlier = LookNow();
    tour_.Wait(0.3);
    const auto before = LookNow();
    if (target.node && target.node->Get<BackKey>())
        PressBack(tour_);
    else if (!Touch::Tap(target.node))
        return true; // a banner came, or it went away
    tour_.Wait(1);
    // The tap went into a text field: it gets some text and is left again, or the next taps would
    // meet the open keyboard focus.
    if (engine::Focus::Current()) {
        (void)Touch::Type("12");
        PressBack(tour_); // which ends the typing
        return true;
    }
    // Pages are compared only after loading is over, so the loading screen doesn't count as an
    // opened page.
    tour_.Until(
        [] {
            return !Node::FindInWorld("UGUI/UILayerSys/UILoading/ColliderMask") &&
                   !Node::FindInWorld("LoadView");
        },
        "it loads for ever", 45);
    auto opened = Pages();
    std::erase_if(opened, [&](const auto& page) { return pages.contains(page); });
    if (!opened.empty()) {
        // Has to be read before the insert below. Only the first time a target opens something is
        // a picture taken.
        const bool isFirst = leads_[target.name].empty();
        leads_[target.name].insert(opened.begin(), opened.end());
        Note("  opens" + Join(opened), isFirst ? *opened.begin() : "");
    }
    const bool hasChanged = !opened.empty() || HasChanged(earlier, before, LookNow());
    if (!hasChanged)
        Note("  NOTHING", "nothing");
    return hasChanged;
}

void Crawler::TapAll(const std::function<bool()>& goesOn) {
    constexpr int Patience = 12; // what asks before one leaves it is never left
    for (int vain = 0; vain < Patience && goesOn(); ++vain) {
        const auto target = Next();
        // Asked before Tap, which counts the target and so ends its being new. vain thus counts
        // the rounds in a row that brought nothing new.
        if (target.node && IsNew(target))
            vain = 0;
        // Goes on after a tap without effect, too, unless it was on a way back. A back button that
        // does nothing, or no target at all, ends the round.
        if (target.node && (Tap(target) || !target.node || !target.node->Get<BackKey>()))
            continue;
        auto leads = [&](const Target& one) {
            return leads_.contains(one.name) && Touch::CanReach(one.node);
        };
        if (std::ranges::none_of(Targets(), leads))
            Note("NO WAY ON from" + Join(Pages()), "no-way-on");
        return;
    }
}

// Works through the page that is open and calls itself for each page that opens from it. here is
// the page of this call, above holds those of its callers; returning leaves it to the caller to go
// back.
void Crawler::ComeBack(const std::set<std::string>& above, const std::function<bool()>& goesOn) {
    constexpr std::size_t Deepest = 3;
    std::string here = Trail::Open();
    while (goesOn()) {
        auto targets = Targets();
        std::ranges::reverse(targets); // what came last lies on top
        for (const auto& target : targets)
            seen_[target.page].emplace(target.name, target);
        if (!above.empty()) // a tab is no way back
            std::erase_if(targets, [](const Target& one) { return one.page == "HomeView"; });
        auto next = std::ranges::find_if(targets, [&](const Target& one) {
            return IsNew(one) && !one.node->Get<BackKey>() && Touch::CanReach(one.node);
        });
        // Only at the top may a known target be tapped again, to reach a tab with something new.
        if (next == targets.end() && above.empty()) // to a tab that wasn't looked through
            next = std::ranges::find_if(targets, [&](const Target& one) {
                return LeadsOn(one) && Touch::CanReach(one.node);
            });
        if (next == targets.end())
            return;
        Tap(*next);
        if (Trail::Open() == here || !goesOn())
            continue;
        if (above.contains(Trail::Open())) // a button leads back, too
            return;
        // Without a back button the new page is taken as another tab and becomes here. Deeper down
        // that is noted as a dead end.
        if (!BackKey::Button()) {
            if (!above.empty())
                Note("  NO WAY BACK from " + Trail::Open(), "no-way-back");
            here = Trail::Open(); // another tab
            continue;
        }
        // above grows by one page per call, so calls go on for 0, 1 and 2 pages above, and a page
        // with 3 above it opens no further call.
        if (above.size() < Deepest) {
            auto deeper = above;
            deeper.insert(here);
            ComeBack(deeper, goesOn);
        }
        if (!goesOn() || above.contains(Trail::Open()))
            return;
        if (Trail::Open() == here)
            continue;
        const std::string from = Trail::Open();
        for (int step = 0; step < 8 && Trail::Open() == from; ++step) { // some are within a page
            PressBack(tour_);
            tour_.Wait(1);
        }
        // Gives the page up to 5 seconds to come back. If another one is there then, the exception
        // reaches Begin, which starts afresh, since the pages in above no longer fit.
        for (int waits = 0; waits < 20 && Trail::Open() != here; ++waits)
            tour_.Wait(0.25);
        if (Trail::Open() != here) {
            Note("  BACK from " + from + "\n    ENDS at " + Trail::Open() + "\n    not at " + here,
                 "elsewhere");
            throw Error("elsewhere");
        }
    }
}

void Crawler::Crawl(double seconds) {
    Begin(seconds, [this](const auto& goesOn) { TapAll(goesOn); });
}
void Crawler::CrawlBack(double seconds) {
    Begin(seconds, [this](const auto& goesOn) { ComeBack({}, goesOn); });
}

void Crawler::Begin(double seconds, const std::function<void(const std::function<bool()>&)>& go) {
    using Clock = std::chrono::steady_clock;
    const auto end = Clock::now() + std::chrono::duration<double>(seconds);
    for (std::size_t known = 0; Clock::now() < end;) {
        start_();
        // exchange gives the old count and stores the new one: if a round leaves 40 entries and
        // the next still 40, the crawl ends. At the very start both are 0, which known > 0 lets
        // pass.
        if (std::exchange(known, taps_.size()) == taps_.size() && known > 0)
            return; // there is nothing new
        // Read after start_, so each round is bound to the place it began in; goesOn turns false
        // as soon as that changes.
        const auto here = Whereabouts::Current();
        try {
            go([&] { return Clock::now() < end && Whereabouts::Current() == here; });
        } catch (const std::exception& error) {
            Note(std::string("FAILS ") + error.what(), "fails");
        }
        Note("begins again");
    }
}
