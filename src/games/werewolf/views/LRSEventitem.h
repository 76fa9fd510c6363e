// LRSEventitem: one line of the story of a game of wolves. The list has a kind of cell for each kind of event, and uses cells
// again.
#pragma once

#include "games/werewolf/LRSEvent.h"

namespace engine {
class Label;
}

class LRSEventitem : public Behaviour {
    DESCRIBED(LRSEventitem)

    // `lastlRSEvent` is the one before it; none at the beginning.
    void SetData(const Shared<LRSEvent>& lRSEvent, const Shared<LRSEvent>& lastlRSEvent = {});

protected:
    virtual void SetUi() {}

    Shared<LRSEvent> rSEvent, lastlRSEvent;
};

// The rules of the table, before everything else.
class LRSEventintroduceitem final : public LRSEventitem {
    DESCRIBED(LRSEventintroduceitem)

protected:
    void Created() override;

private:
    Ref<engine::Label> des; // from the template, as in all cells
};

// Night or day, and who went out.
class LRSEventdayitem final : public LRSEventitem {
    DESCRIBED(LRSEventdayitem)

protected:
    void SetUi() override;

private:
    Ref<engine::Label> dayvalue, desvalue;
    Ref<Node> sun, moon;
};

// What needs no more than a sentence.
class LRSEventdesitem final : public LRSEventitem {
    DESCRIBED(LRSEventdesitem)

protected:
    void SetUi() override;

private:
    std::string Sentence() const;

    Ref<engine::Label> desvalue;
};

// Whom the village has sent away. A tap shows who voted for whom.
class LRSEventvoteresultitem final : public LRSEventitem {
    DESCRIBED(LRSEventvoteresultitem)

    void OnClick();

protected:
    void SetUi() override;

private:
    Ref<engine::Label> des;
    Ref<Node> arrow;
};

// How long somebody has talked.
class LRSEventothertalkitem : public LRSEventitem {
    DESCRIBED(LRSEventothertalkitem)

protected:
    void SetUi() override;

private:
    Ref<engine::Label> sit, _name, _des;
};
class LRSEventmytalkitem final : public LRSEventothertalkitem {
    DESCRIBED(LRSEventmytalkitem)
};
