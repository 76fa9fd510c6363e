// NPCListUI: looks for people who live in scenes: those that everybody can use, and the user's own.
#pragma once

#include "editor/components/libraries/LibraryUI.h"

class GETMouldData;

class NPCListUI final : public LibraryUI<GETMouldData> {
    DESCRIBED(NPCListUI)

    void ButDefault() override;
    void ButReal() override;

protected:
    const std::vector<Entry>& Offers() const override { return Now().looks; }
    bool IsComplete() const override { return Now().isLoaded; }
    void Load(const Callback<bool>& done) override;
    Look LookOf(const GETMouldData& look) const override;
    void Take(const Entry& look) override { AddDecType(look); }

private:
    struct Looks {
        std::vector<Entry> looks;
        bool isLoaded = false;
    };
    const Looks& Now() const { return typtShow == 0 ? SystemConfigMould : MyConfigMould; }
    void ShowLooks();

    Looks SystemConfigMould, MyConfigMould;
};
