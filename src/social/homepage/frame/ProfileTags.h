// ProfileTags: what people like, as their records tell it; and the sheet that lists it all.
#pragma once

#include "ui/stack/HiddenPages.h"

namespace engine {
class Label;
}

class ProfileTags final : public Behaviour {
    DESCRIBED(ProfileTags)

    // Of the ids in a record's `tags`, in the order of the table. Unknown ones are left out.
    static List<std::string> NamesOf(const std::string& tags);

    void Show(const std::string& title, const std::string& tags);
    void Close() { ThisNode().SetActive(false); }

protected:
    void Enabled() override { tabs_.HideTabs(); } // the hub's tabs would cover the lowest rows
    void Disabled() override { tabs_.Show(); }

private:
    HiddenPages tabs_;
    Ref<engine::Label> Title;
    Ref<Node> TagRows, TagRow, Tag; // the last two are copied
};
