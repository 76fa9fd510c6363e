// TweenController: moves a placed object by an entry of the component editor's libraries, for its maker to see.
#pragma once

#include "components/motion/TweenPath.h"
#include "proto/records/PersonList.h"

namespace AnimatorEditor {

class TweenBinder final : public Record {
    DESCRIBED(TweenBinder)

    int SelectType = 0; // a TweenCourse::Loop; once ends where it began
    float delayTime = 0;
    int type = 0;
    List<Shared<PersonList>> tweenSets;
};

class TweenController final : public Behaviour {
    DESCRIBED(TweenController)

    static void LoadGlimra(const std::string& guid, const Ref<Node>& parent,
                           const Shared<TweenBinder>& binder, bool isshow);
    void ReplayItem(bool isreplay);

    std::string guid;

protected:
    void Created() override;
    void PerFrame() override;

private:
    void GoTo(const TweenPath::Pose& pose);

    Shared<TweenBinder> tweenBinder;
    Shared<TweenPath::Point> OldCenterVect; // where it began
    std::optional<TweenCourse> course_;
    double begun_ = 0;
};

} // namespace AnimatorEditor
