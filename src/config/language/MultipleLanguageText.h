// MultipleLanguageText: a mark on the texts of older templates. Whole pages are translated now, so it
// only has to be known, and takes itself away.
#pragma once

class MultipleLanguageText : public Behaviour {
    DESCRIBED(MultipleLanguageText)
    void FirstRun() override { Destroy(this); }
    virtual void InitText() {} // after a change of the language
};

class MultipleLanguageTextCeShi final : public MultipleLanguageText {
    DESCRIBED(MultipleLanguageTextCeShi)
};
