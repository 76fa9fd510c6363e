// CameraPersonUI: the camera over the plaza of friends: a finger moves it along, two come closer, taps reach the people, and those
// whom it comes near get their models. It sits on the node "QbCamera" of the UI's root.
#pragma once

class PersonUserInfoItem;

class CameraPersonUI final : public Behaviour {
    DESCRIBED(CameraPersonUI)

    static Ref<CameraPersonUI> Instance(); // none while there is no plaza

    void MovePosition(); // the camera has come elsewhere

    // -- For the plaza's views ---------------------------------------------------------------------------------
    static inline PerWorld<bool> isCameraMove;
    static constexpr Vector3 CameraRotate{30, 140, 0};
    static constexpr Vector3 CameraPositon{-8.65f, 8.13f, 10.66f}; // where it begins
    static constexpr Vector3 CameraPositon2{-8.92f, 7.39f, 10.99f};
    static constexpr Vector3 CameraPositonOffoset{1.3f, 3.3f,
                                                  -1.5f}; // from here to what it looks at
    static constexpr float distanceLoadAi = 30;
    static constexpr float StartSize = 4.2f; // the ten in the middle fill a phone's screen

protected:
    void PerFrame() override;

private:
    void LoadNext();
    void Pan();
    void Zoom(); // by two fingers
    void TakeTap();
    void Tap(Vector2 pixel);
    void CountTaps(float time);

    bool mayLackModels_ = false;              // some who are near may have none
    std::optional<Vector2> finger_;           // where it was in the last frame
    float apart_ = 0;                         // of two fingers
    std::optional<Vector2> mousStart;         // where it went down, while it may be a tap
    std::optional<float> clicktimer;          // while a second tap may come
    List<Ref<PersonUserInfoItem>> clickGames; // tapped meanwhile
};
