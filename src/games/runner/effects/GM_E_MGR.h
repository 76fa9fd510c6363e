// GM_E_MGR: what the level shows over its track at moments of the song, such as captions. Its node holds them.
#pragma once

namespace GMEditor {
class EffectData;
}
namespace engine {
class Label;
}
class RunBallLevel;

class GM_E_MGR final : public Behaviour {
    DESCRIBED(GM_E_MGR)

    void SetEffectDatas(const List<Shared<GMEditor::EffectData>>& effects); // another level's
    void UpdateFun(float songTime);

protected:
    void PerFrame() override;

private:
    struct EffectTime {
        Shared<GMEditor::EffectData> data;
        Ref<Node> obj = {};     // while it is due
        bool isMissing = false; // there is no such template
    };
    Ref<Node> CreateUI(const GMEditor::EffectData& effect);

    std::vector<EffectTime> effectTimes;
    Shared<RunBallLevel> level_; // the level with these effects
    // Where the song is, and for how long it has stood there, in seconds.
    float songTime_ = 0, rests_ = 0;
};

// GM_E_Topic: a caption.
class GM_E_Topic final : public Behaviour {
    DESCRIBED(GM_E_Topic)

    void SetEffectData(const GMEditor::EffectData& effect);

private:
    Ref<engine::Label> text; // from the template
};
