// LanguageData: a language that the server offers. Its description is a source text.
#pragma once

class LanguageData final : public Record {
    DESCRIBED(LanguageData)
    int language_id = 0;
    Text language_name; // "ja", as the language manager takes it
    Text language_desc;
};
