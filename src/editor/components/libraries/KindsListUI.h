// KindsListUI: a library whose entries are of kinds, with a chip for each. Who opens it hears of the one that is chosen.
#pragma once

#include "editor/components/libraries/LibraryUI.h"
#include "proto/records/PersonList.h"

namespace engine {
class Toggle;
}

class KindsListUI : public LibraryUI<AnimatorEditor::PersonList> {
public:
    void Enter(const Callback<Entry>& callback);

protected:
    using Page = std::vector<Entry>; // without entries there are no more
    struct Kind {
        std::string id, name;
        std::vector<Entry> entries = {};
        int page = 0; // the last one that came
        bool isComplete = false;
        Ref<engine::Toggle> chip = {};
    };
    using Kinds = std::vector<Kind>;
    // Both hear of none when that failed.
    virtual void LoadKinds(const Callback<std::optional<Kinds>>& done) = 0;
    virtual void LoadPage(const std::string& kind, int page,
                          const Callback<std::optional<Page>>& done) = 0;
    virtual bool IsOnePage() const { return false; }

    void ShowKinds(const std::string& only); // "": all of them

    const std::vector<Entry>& Offers() const override;
    bool IsComplete() const override;
    void Load(const Callback<bool>& done) override;
    Look LookOf(const AnimatorEditor::PersonList& entry) const override;
    void Take(const Entry& entry) override { callback_(entry); }

private:
    Kind* Find(const std::string& id);
    void TakeKinds(const Kinds& kinds);
    void ChooseKind(const std::string& id);

    Kinds kinds_;
    std::string kind_, only_;
    bool hasKinds_ = false;
    Callback<Entry> callback_;
};
