// GenderSign: ♀ or ♂ beside a name, and nothing for who hasn't told. In templates: /Kind: {gender-sign: }
#pragma once

namespace GenderSign {
void Show(const Ref<Node>& sign, int gender); // a Gender
}
