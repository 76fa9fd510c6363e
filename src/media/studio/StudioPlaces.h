// What one may choose for a performance in the studio: where it takes place, and moves that everybody does then.
#pragma once

#include "animaker/view/ShowPlaces.h"
#include "core/util/Latest.h"
#include "proto/records/Action_SysList.h"
#include "ui/stack/UILoading.h"

class PTKViewScene;

class StudioPlaces final : public ShowPlaces {
    DESCRIBED(StudioPlaces)

protected:
    void Arrive(const Ref<Node>& birthPoint) override;
    void ShowBareStage() override;
    void Choose(const Shared<ShowPlace>& place) override;

private:
    Ref<PTKViewScene> Studio() const;
};

class StudioMoves final : public Behaviour {
    DESCRIBED(StudioMoves)

protected:
    void Created() override;

private:
    void Load();
    void CreatePreAniClip(const Shared<Action_SysList>& moves);
    Ref<Node> AddItem(const std::string& name, const Callback<>& chosen);
    void ReadClipByWeb(const std::string& file);
    Ref<PTKViewScene> Studio() const;

    Latest move_{this};
    Awaited loading_;
    Ref<Node> AniItem, Failed; // from the template
};
