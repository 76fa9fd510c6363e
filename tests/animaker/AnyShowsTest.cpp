// The maker of shows, after any steps.
#include "animaker/UIAnMakerControl.h"
#include "animaker/stage/AnimationControl.h"
#include "animaker/stage/ShowCamera.h"
#include "animaker/view/MakerClips.h"
#include "animaker/view/UIAnimationMaker.h"
#include "config/account/MainAccountData.h"
#include "engine/input/Touch.h"
#include "engine/scene/Frame.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Rectangle.h"
#include "tests/AnySteps.h"
#include "tests/SignedIn.h"

using engine::Touch;

// Takes random steps in the maker of shows and gives AnySteps the means to judge them. Step()
// changes the show, mostly by taps and drags as a user would; Look() goes through pages and
// playing that should leave it alone; Now() writes down what would be saved, in rounded texts.
// SaveAndOpenAnew() stores the show and enters it again. A step meets whatever page the last one
// left open, so taps on hidden or absent parts simply do nothing.
class AnyShowsTest : public SignedIn {
protected:
    static constexpr const char *Bar = "Panels/Editor/Film/Bar/", *Tools = "Panels/Editor/Tools/",
                                *Face = "Panels/Editor/FaceView/";

    AnyShowsTest() {
        UIAnMakerControl::Load();
        // The steps use the stage and its manager without asking, so both must be there before the
        // first one.
        Await([] { return Stage() && Stage()->aniManager; });
        Run(2);
    }
    static Ref<AnimationControl> Stage() { return Node::FindBehaviour<AnimationControl>(); }
    static const Ref<UIAnimationMaker>& View() { return Stage()->uIAnimationMaker; }
    // A hidden part counts as missing, so that a random step can't press a button on a page that
    // isn't shown.
    static Ref<Node> Part(const std::string& path) {
        auto part = View()->Frame()->Find(path);
        return part && part->IsActive() ? part : nullptr;
    }
    // Time passes even if nothing was tapped. The result lets a step choose another way, as the
    // one for a newcomer does.
    static bool Tap(const Ref<Node>& node) {
        const bool isTapped = node && Touch::Tap(node);
        Run(0.3);
        return isTapped;
    }
    static bool Tap(const std::string& path) { return Tap(Part(path)); }
    static void Drag(const std::string& path, Vector2 way) {
        if (auto node = Part(path))
            (void)Touch::Drag(node, way);
        Run(0.2);
    }
    static void TapOneOf(const std::string& path, const AnySteps::Any& any) {
        auto all = Part(path);
        if (all && all->ChildCount() > 0)
            Tap(Ref<Node>(all->Child(any(all->ChildCount()))));
    }

    // In hundredths, since texts don't keep the last digits.
    static std::string Rounded(const std::string& text) {
        std::string all;
        for (const char* at = text.c_str(); *at;) {
            char* end = nullptr;
            // Where no number follows a minus, strtod leaves end at the start and the sign is
            // copied like any other character. So "1.236,-0.5" becomes "124,-50". Digits within
            // names change too, which does no harm as long as both texts compared have gone
            // through here.
            const double number = *at == '-' || std::isdigit(*at) ? std::strtod(at, &end) : 0;
            if (end && end != at) {
                all += ToText(std::lround(number * 100));
                at = end;
            } else {
                all += *at++;
            }
        }
        return all;
    }
    // As it is saved. Where nobody has moved the camera, it is where the user looks from.
    AnySteps::State Now() const {
        AnySteps::State all;
        Json texts = Stage()->Unsaved();
        // The id belongs to the saving, not to the content, and would make equal shows differ.
        texts.Remove("show_id");
        // Until the first saving the present camera decides, afterwards the one noted just before
        // saving, since opening might give the show a camera that it didn't have.
        if (!hadCamera_.value_or(Stage()->camera->HasOwnCamera()))
            texts.Remove("camera");
        for (auto [name, text] : texts.Members())
            all.insert(engine::Replace(Format("{0} {1}", name, Rounded(text.AsText())),
                                       R"([{"time":0}])", "[]")); // a face as it is
        return all;
    }

    static std::string Look(const AnySteps::Any& any) {
        switch (any(8)) {
        case 0:
        // Two numbers of eight lead here, so moving in time comes up more often than the other
        // looks.
        case 1:
            View()->KeyMove(any(150));
            Run(0.1);
            return "time " + ToText(View()->NowTime());
        // Bar is a plain pointer, so the other part must be a std::string before + can join them.
        case 2: Tap(Bar + std::string(any(2) ? "Way/SimpleBtn" : "Way/SeniorBtn")); return "way";
        case 3: Tap(Tools + std::string("ChooseView/CharToCamera")); return "camera";
        case 4: Tap(Tools + std::string("ChooseView/CameraToChar")); return "people";
        case 5: Tap(Tools + std::string("ChooseView/Face")); return "face";
        case 6: TapOneOf(Face + std::string("Kinds"), any); return "part of the face";
        default:
            Tap(Bar + std::string("Keys/PlayBtn"));
            Run(0.02 * any(100));
            Tap("Panels/PlayView/AniSpeed/Right");
            // Leaves without SaveBtn, so the speed tried a moment ago must not stay; only thus can
            // playing count as looking.
            Tap("Panels/PlayView/BackBtn");
            return "play";
        }
    }
    static std::string Step(const AnySteps::Any& any) {
        // Each coordinate lies between -150 and 149. Both are drawn before the switch, in the
        // order that the braces fix, whichever step follows.
        const Vector2 way{float(any(300) - 150), float(any(300) - 150)};
        switch (any(9)) {
        case 0: {
            Tap(Bar + std::string("Way/SeniorBtn"));
            // The pad may still be open from an earlier step; otherwise a bone has to be tapped
            // first.
            if (!Part("Panels/Editor/MovePic"))
                TapOneOf("Panels/Bones/BonePicView", any);
            Drag("Panels/Editor/MovePic", way);
            return "bend";
        }
        case 1:
            if (!Part("Panels/Editor/FaceView"))
                Tap(Tools + std::string("ChooseView/Face"));
            Drag(Face + std::string("FaceScrollView/FaceStyple"), way);
            return "smile";
        case 2:
            Tap(Bar + std::string("Edit/CopyBtn"));
            // Another time, from 0 to 119, so that the paste can land elsewhere than the copy.
            View()->KeyMove(any(120));
            Tap(Bar + std::string("Edit/PauseBtn"));
            return "paste";
        case 3: Tap(Bar + std::string("Edit/DelectBtn")); return "delete";
        case 4: {
            Tap(Tools + std::string("ChooseView/CharToCamera"));
            Touch::Down({700, 700});
            // Goes in eight pieces with time between them, from the start to 7/8 of the way, so
            // that the camera follows a movement and not one jump.
            for (int i = 0; i < 8; ++i) {
                Touch::Move(Vector2{700, 700} + way * (float(i) / 8));
                Run(0.02);
            }
            Touch::Up();
            Run(0.1);
            return "pan";
        }
        case 5: {
            const auto& moves = Stage()->aniManager->aniPicMgr;
            const auto before = moves->TotalItemCount();
            Stage()->ReadClipByURL(
                std::string(MainAccountData::Instance()->cdn_url) + "/json/moves/clap.json", "");
            // The clip comes from the web server, so the step is over only when the list has
            // grown.
            Await([&] { return moves->TotalItemCount() > before; });
            Run(0.5);
            return "clap";
        }
        case 6: {
            static const char* const tools[] = {"Slower", "Faster", "CopyBtn", "PauseBtn"};
            Tap(Bar + std::string("Way/SimpleBtn"));
            // The tools below work on a clip, so one is tapped in the film if none is chosen yet.
            if (!View()->Clips()->Chosen())
                Tap("Panels/Editor/Film/KeyView/Rows/Viewport/Content/Moves/Track/PicItem(Clone)");
            const char* tool = tools[any(4)];
            Tap(Bar + std::string("Edit/") + tool);
            return tool;
        }
        case 7:
            Tap("Panels/Top/PlayerChange/Add");
            // If nobody can be chosen, the step goes back, so that the next ones don't start on
            // this page.
            if (!Tap("Panels/ChooseChar/Buttons/bottom"))
                Tap("Panels/Top/BackBtn");
            Await([] { return !Stage()->IsSomebodyComing(); });
            Run(0.3);
            return "newcomer";
        default:
            Tap(Bar + std::string("Keys/PlayBtn"));
            Tap(std::string("Panels/PlayView/AniSpeed/") + (any(2) ? "Left" : "Right"));
            Tap("Panels/PlayView/AniSpeed/SaveBtn");
            return "speed";
        }
    }
    void SaveAndOpenAnew() {
        // Has to be noted before saving and opening, since Now() needs the answer for the show as
        // it was.
        hadCamera_ = Stage()->camera->HasOwnCamera();
        Stage()->StartScreenShoot();
        Await([] { return !Stage()->nowShow_id.empty(); });
        // A copy, as the stage's own id may change while the show opens, and the wait below
        // compares with it.
        const std::string id = Stage()->nowShow_id;
        Run(1);
        Stage()->EnterFun(id, "");
        Await([=] { return Stage()->nowShow_id == id && Stage()->IsWhole(); });
        Run(1);
    }

    // Empty until the first saving, and set anew by each one.
    std::optional<bool> hadCamera_;
};

TEST_F(AnyShowsTest, InTheMaker) {
    AnySteps({.now = [this] { return Now(); },
              .step = &Step,
              .look = &Look,
              .openAnew = [this] { SaveAndOpenAnew(); }})
        .Take(25);
}
