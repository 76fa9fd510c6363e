// Uploads: pictures and films that users send are there for as long as the server runs.
#include "localserver/Answers.h"
#include "localserver/ContentFiles.h"

Json Upload(const Question& question) {
    Json stored = Json::Object();
    for (const auto& [part, file] : question.files)
        stored.Set(part, ContentFiles::Keep(file.name, file.bytes));
    return Json::Object({{"upload_info", stored}});
}
