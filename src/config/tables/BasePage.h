// BasePage: what the answers with one page of a longer list begin with.
#pragma once

class BasePage : public Record {
    DESCRIBED(BasePage)
    int page = 0, pageSize = 0;
    int total = 0; // of all pages
};
