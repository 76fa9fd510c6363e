// VoiceUISet: what stands over the head of somebody in a room: the name, whether they talk, what they
// write, and marks of games. It exists from when the avatar stands until the person leaves.
//
//   VoiceUISet::LoadVocie(person);
//   VoiceUISet::ShowMessage(userId, "Hello");
//
// All calls by a user's id do nothing for somebody without one.
#pragma once

class CommonChatPushList;
class RoleBase;
class ScreenPart;
class VoiceMessage;
namespace engine {
class Icon;
class Label;
class TimeRing;
} // namespace engine
namespace VantaClient {
class CombineSkinMesh;
}

class VoiceUISet final : public Behaviour {
    DESCRIBED(VoiceUISet)

    static void LoadVocie(const Shared<CommonChatPushList>& person); // new, or brought up to date
    static void DeVoiveItem(const std::string& userId);
    static void Clear();
    static bool Has(const std::string& userId) { return bool(Of(userId)); }

    static void ShowMessage(const std::string& userId, const std::string& message, Colour colour);

    // -- Out of sight for a while -------------------------------------------------------------------------
    static Ref<Node> Layer();                // below the buttons of the room
    static void StateTransform(bool show);   // all
    static void ShowNames(bool show);        // all; what their games mark on them goes on
    static void HintNameText(bool show);     // `true` shows none if the user has switched names off
    static void PersonHintStatus(bool show); // all but the user's own
    static void PersonHintStatus(const std::string& userId, bool show);

    // -- Marks of games -----------------------------------------------------------------------------------
    static void SetReadyImage(const std::string& userId, bool state, bool isMidwayJoin,
                              bool isGameStart);
    static void DisAnble(); // nobody is ready
    // A raised hand; the teacher may open the microphone with a tap on it.
    static void SetQuestionHead(const std::string& userId, bool show, bool isTeacher = false);
    static void SetNearQuastion(const std::string& userId, bool show);
    static void CloseAllQuestionHead();
    static void CloseAllNearQuastion();
    // Where a finger means the world. The area that turns the camera lies before the hands. False: there is none.
    static bool TakeTap(Vector2 pixel);
    // Calls for attention: a fish bites, or they ask for something.
    static void FishEffect(const std::string& userId, bool show, const char* icon = "fish");

protected:
    void Created() override;
    void LateFrame() override;

private:
    static Ref<VoiceUISet> Of(const std::string& userId);
    static void Each(const std::function<void(VoiceUISet&)>& change);

    void SetUserData(int sortLeave);
    void NameColorChange(const CommonChatPushList& person);
    void ShowVolume();
    void Say(const std::string& message, Colour colour);
    void ShowMark(const Ref<Node>& mark, bool show);
    void OpenMicrophone();
    void OnQuestion();

    bool IsBehindAWall(Vector3 head);
    std::optional<Vector3> Head(); // none while it isn't to be seen
    bool FindHead();

    static inline PerWorld<Map<std::string, Ref<VoiceUISet>>> VoiceUIs;

    std::string uid;
    Ref<RoleBase> role;
    Ref<Node> head_;
    Ref<VantaClient::CombineSkinMesh> wardrobe_;
    Ref<ScreenPart> part_;
    Ref<Node> messageList, messageItem, marks, nameTag;
    Ref<engine::Icon> InfoType; // owner or manager
    Ref<engine::Label> MyName;
    Ref<engine::TimeRing> VolumeCanvas; // fills with the voice
    Ref<Node> ReadYImage, quazIcon, NearQuastion, tweenFishEffect;
    bool isCurrentTeache = false;
    int _sortLeave = -1;
    Shared<CommonChatPushList> person_;
    // The name, the VIP level that it shows, and its end.
    std::tuple<std::string, int, int> named_{"", 0, -1};
    bool isBehindAWall_ = false;
    double looksAgain_ = 0; // when it looks for walls again
};
