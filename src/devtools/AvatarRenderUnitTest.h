// AvatarRenderUnitTest: puts copies of an avatar into the scene and counts frames, to see how many a
// phone can draw.
#pragma once

namespace engine {
class Label;
}

namespace brask::optunittest {

class IOptUnitTest {
public:
    virtual ~IOptUnitTest() = default;
    virtual void SetUnitTestParams(const Ref<Node>& target, const Ref<Node>& uiPanel) = 0;
    virtual void RunTest() = 0;
    virtual void RemoveTest() = 0;
};

// The panel has the buttons BtnCopyNew, BtnShowHide, BtnLight and BtnDestroy, and a Text.
class AvatarRenderUnitTest final : public Behaviour, public IOptUnitTest {
    DESCRIBED(AvatarRenderUnitTest)

    void SetUnitTestParams(const Ref<Node>& target, const Ref<Node>& uiPanel) override;
    void RunTest() override;
    void RemoveTest() override;
    void PerFrame() override;

    void CopyNew();
    void ShowHide();
    void Light(); // its shadows on and off
    void DestroyAll();

private:
    void ListenToButtons(bool listen);

    bool mIsInitUnitTest = false;
    Ref<Node> mGOAvatar;
    Ref<Node> mUIPanel;
    Ref<engine::Label> mTxtInfo;
    std::vector<Ref<Node>> mListGos;
    bool mIsShowAllAvatars = true;
    Ref<Node> mRootAvatarNodes;
    int intCountFrameIndex = 0;
    float fCountPassTime = 0;
    int mIntFPS = 0;
};

// Starts the test in its scene.
class OptUnitTestMain final : public Behaviour {
    DESCRIBED(OptUnitTestMain)
    Ref<Node> mAvatarTransformRef;
    Ref<Node> mAvatarUISettingPanel;

    void FirstRun() override;
};

} // namespace brask::optunittest
