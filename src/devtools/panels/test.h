// AnimatorEditor::test: buttons that open features with something to show, for developers.
#pragma once

namespace AnimatorEditor {

class test final : public Behaviour {
    DESCRIBED(test)

    static inline Ref<test> insten; // the last one

    // -- For its buttons -----------------------------------------------------------------------------------------------
    void PkRankTest(); // of scenes
    void PkRankClothingTest();
    void PkRankVideoTest();
    void PKVideo(); // a vote that nobody counts
    void OPenCommonPK();
    void SocketLoading(); // cuts the link, and brings it back
    void LeaveVoice();
    void OpenFriends();
    void OpenHint(); // are there songs?
    void TestDanmu();
    // Finds a seed in a room; see SeedBinderComponent for the signature.
    void WebHttp(const std::string& time, const std::string& sign, const std::string& seedId);

protected:
    void Created() override;

private:
    void Rank(const std::string& contest);
    Routine second();
    Routine FeedDanmu();

    bool testBool = false;
};

} // namespace AnimatorEditor
