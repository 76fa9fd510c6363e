// PlayerComponentControl: lets a component steer the user's avatar by the joystick, as a ladder does.
#pragma once

class GameObjComponent;

class PlayerComponentControl final : public Object {
    DESCRIBED(PlayerComponentControl)

    explicit PlayerComponentControl(const Ref<GameObjComponent>& component);
    void Loop(); // in each frame
    void Clear();

    bool active = false; // false: the joystick is only remembered

private:
    void OnPlayerMove(float offestx, float offesty);

    Ref<GameObjComponent> mcomponent;
    float curoffestx = 0, curoffesty = 0;
};
