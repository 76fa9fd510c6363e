/*
 * Copies one avatar under a common root at each press of a button, and writes the number of
 * copies, the frame rate and the heap's size into the panel about once a second. OptUnitTestMain
 * adds the test to its own node, hands over avatar and panel, and starts it. The buttons then
 * drive everything, while PerFrame measures.
 */
#include "devtools/AvatarRenderUnitTest.h"

#include "engine/controls/Button.h"
#include "engine/draw/Light.h"
#include "engine/ui/Label.h"

#include <malloc.h>

namespace brask::optunittest {

DESCRIBE(AvatarRenderUnitTest, Behaviour, METHODS(CopyNew, ShowHide, Light, DestroyAll))
DESCRIBE(OptUnitTestMain, Behaviour, FIELDS(mAvatarTransformRef, mAvatarUISettingPanel))

void OptUnitTestMain::FirstRun() {
    auto test = ThisNode().Add<AvatarRenderUnitTest>();
    test->SetUnitTestParams(mAvatarTransformRef, mAvatarUISettingPanel);
    test->RunTest();
}

// Comes before RunTest, which looks up its label and buttons in this panel.
void AvatarRenderUnitTest::SetUnitTestParams(const Ref<Node>& target, const Ref<Node>& uiPanel) {
    mGOAvatar = target;
    mUIPanel = uiPanel;
}

void AvatarRenderUnitTest::ListenToButtons(bool listen) {
    // PerFrame measures only while this is set. RunTest therefore finds the label first and
    // listens afterwards.
    mIsInitUnitTest = listen;
    using Test = AvatarRenderUnitTest;
    for (auto [name, action] : {std::pair{"BtnCopyNew", &Test::CopyNew},
                                {"BtnShowHide", &Test::ShowHide},
                                {"BtnLight", &Test::Light},
                                {"BtnDestroy", &Test::DestroyAll}}) {
        auto& clicked = mUIPanel->Find(name)->Get<engine::Button>()->clicked;
        if (listen)
            clicked.Add({this, action});
        else
            clicked.Remove({this, action});
    }
}

void AvatarRenderUnitTest::RunTest() {
    mUIPanel->SetActive(true);
    mTxtInfo = mUIPanel->Find("Text")->Get<engine::Label>();
    ListenToButtons(true);
}

void AvatarRenderUnitTest::RemoveTest() {
    ListenToButtons(false);
    mUIPanel->SetActive(false);
}

void AvatarRenderUnitTest::CopyNew() {
    if (!mRootAvatarNodes)
        mRootAvatarNodes = Create<Node>("AvatarRootNodes");
    auto copy = mGOAvatar->Copy(mRootAvatarNodes);
    copy->SetLocalScale(Vector3::One);
    mListGos.push_back(copy);
    // All copies are placed anew each time, by the new total. An even total makes a single file:
    // four copies stand at z 0, 2, 4 and 6. An odd one makes rows of three: of five copies, the
    // last has index 4 and stands at x -2, z 2.
    bool isRow = mListGos.size() % 2 == 0;
    for (int i = 0; i < int(mListGos.size()); ++i) {
        constexpr float places[] = {0, -2, 2};
        mListGos[i]->SetLocalPosition(isRow ? Vector3(0, 0, 2.0f * i)
                                            : Vector3(places[i % 3], 0, 2.0f * (i / 3)));
    }
}

void AvatarRenderUnitTest::ShowHide() {
    if (!mRootAvatarNodes)
        return;
    mIsShowAllAvatars = !mIsShowAllAvatars;
    mUIPanel->Find("BtnShowHide/Text")
        ->Get<engine::Label>()
        ->SetText(mIsShowAllAvatars ? "HideAll" : "ShowAll");
    mRootAvatarNodes->SetActive(mIsShowAllAvatars);
}

void AvatarRenderUnitTest::Light() {
    using engine::LightShadows;
    auto sun = Node::FindInWorld("Directional Light");
    if (auto light = sun ? sun->Get<engine::Light>() : Ref<engine::Light>())
        light->shadows =
            light->shadows == LightShadows::None ? LightShadows::Soft : LightShadows::None;
}

void AvatarRenderUnitTest::DestroyAll() {
    if (!mIsShowAllAvatars)
        ShowHide(); // so that the next copies show
    Destroy(mRootAvatarNodes);
    // CopyNew makes a new root when it finds none, and ShowHide does nothing until then.
    mRootAvatarNodes = nullptr;
    mListGos.clear();
}

void AvatarRenderUnitTest::PerFrame() {
    if (!mIsInitUnitTest)
        return;
    ++intCountFrameIndex;
    fCountPassTime += Clock::RealFrameTime();
    // Frames are gathered for at least a second, then averaged over the time that really passed:
    // 45 frames in 1.02 seconds give 44.
    if (fCountPassTime < 1)
        return;
    mIntFPS = int(float(intCountFrameIndex) / fCountPassTime);
    intCountFrameIndex = 0;
    fCountPassTime = 0;
    // Counts bytes of the C library's heap; the shift by 20 makes whole MiB of them, so 5242880
    // becomes 5.
    auto memory = ::mallinfo2();
    mTxtInfo->SetText(Format("{0} avatars, {1} frames a second, {2} of {3} MiB", mListGos.size(),
                             mIntFPS, memory.uordblks >> 20, memory.arena >> 20));
}

} // namespace brask::optunittest
