#include "net/http/Pages.h"

// What is known of the pages so far.
struct Read {
    int pages = 0, rows = 0;
    std::string last; // row of the last one: some rows may stand first on each
};

// Servers tell the number of pages, or of rows, or nothing.
static bool IsOver(const Read& now, const Json& about) {
    const int pages = about["pageMax"].AsInt(), rows = about["total"].AsInt();
    return pages > 0 ? now.pages >= pages : rows > 0 && now.rows >= rows;
}

static std::string_view Above(std::string_view rows) { // "post_list" of "post_list.list"
    const auto end = rows.rfind('.');
    return end == rows.npos ? "" : rows.substr(0, end);
}

static void ReadNext(const Pages::List& list, const std::function<bool(const Json&)>& isIt,
                     const Callback<Json>& found, Asking how, const Read& before) {
    constexpr int most = 200;
    auto take = [=](const Json& reply) {
        const Json& rows = SharedCall::Find(reply, list.rows);
        const Json& about = SharedCall::Find(reply, Above(list.rows));
        const Read now{before.pages + 1, before.rows + int(rows.Size()),
                       rows[rows.Size() - 1].Write()};
        const std::string* page = list.form.Get("page");
        // Beyond the end some servers repeat the last page.
        if (now.rows == before.rows || now.last == before.last)
            return found(Json::Object());
        for (const Json& row : rows.Items())
            if (isIt(row))
                return found(row);
        if (!page || IsOver(now, about))
            return found(Json::Object());
        if (now.pages == most || about["pageMax"].AsInt() > most)
            return found(Json());
        Pages::List next = list;
        next.form["page"] = ToText(engine::ToInt(*page) + 1);
        ReadNext(next, isIt, found, how, now);
    };
    SharedCall::Ask(list.path, list.form, Callback<Json>(take),
                    Callback<Json>([found](const Json&) { found(Json()); }), how);
}

void Pages::Find(const List& list, const std::function<bool(const Json& row)>& isIt,
                 const Callback<Json>& found, Asking how) {
    ReadNext(list, isIt, found, how, {});
}

void Pages::ReadAll(const List& list, const Callback<Json>& read, Asking how,
                    const Callback<>& refused) {
    constexpr const char* enough = "100"; // some servers refuse to give all of them at once
    List pages = list;
    pages.form["pageSize"] = enough;
    auto rows = std::make_shared<Json>(Json::Array());
    auto keep = [rows](const Json& row) {
        rows->Append(row);
        return false;
    };
    auto end = [=](const Json& isRead) {
        const bool isRefused = isRead.IsNull() && rows->Size() == 0;
        isRefused ? refused() : read(*rows);
    };
    Find(pages, keep, Callback<Json>(end), how);
}
