// ModifyTextBlur: draws the texts of a page sharper.
#pragma once

class ModifyTextBlur {
public:
    static void AddModifyText(const Ref<Node>& node);
};
