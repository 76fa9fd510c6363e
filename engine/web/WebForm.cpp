/*
 * Tells whether a form holds a file and joins its fields as "name=value" pairs, encoding both
 * sides so that '&' and '=' within them don't separate.
 */
#include "engine/web/WebForm.h"

#include "engine/data/Encode.h"

#include <algorithm>

namespace engine {

bool WebForm::HasFile() const {
    return std::ranges::any_of(fields_, [](const auto& field) { return field->isFile; });
}

std::string WebForm::UrlEncoded() const {
    std::string text;
    for (const auto& field : fields_) {
        if (!text.empty())
            text += '&';
        ((text += UrlEncode(field->name)) += '=') += UrlEncode(field->value);
    }
    return text;
}

} // namespace engine
