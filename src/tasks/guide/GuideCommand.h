// GuideCommand: what a step of the newbie guide does in the world: the words of its row's `guide_jump`.
#pragma once

struct CFG_Vantor_guide;

class GuideCommand {
public:
    static void WhenShown(const CFG_Vantor_guide& step);
    static void WhenDone(const CFG_Vantor_guide& step);
};
