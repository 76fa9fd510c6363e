// SongListUI: the songs that a thing can play. It stays open while somebody adds several.
#pragma once

#include "editor/components/libraries/LibraryUI.h"
#include "proto/records/PersonList.h"

class SongListUI final : public LibraryUI<AnimatorEditor::PersonList> {
    DESCRIBED(SongListUI)

    void ButDefault() override;
    // What things of that kind can play. `action` hears whether it came.
    void LoadMusicLiberary(const std::string& Element_id, const Callback<bool>& action);

protected:
    bool IsComplete() const override { return isLoaded_; }
    void Load(const Callback<bool>& done) override { LoadMusicLiberary(elementId_, done); }
    Look LookOf(const AnimatorEditor::PersonList& song) const override;
    void Take(const Entry& song) override;

private:
    std::string elementId_;
    bool isLoaded_ = false;
};
