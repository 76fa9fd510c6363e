// HomeBannerData: a picture that leads somewhere, at the top of a page.
#pragma once

class JumpTabData : public Record {
    DESCRIBED(JumpTabData)

    int jump_type = 0; // where it leads
    Text id;
    Text gender;
};

class HomeBannerData : public Record {
    DESCRIBED(HomeBannerData)

    Text banner_id, banner_type, banner_url;
    Text banner_jump; // JSON of the next one, which ToObj() fills
    Shared<JumpTabData> jumpTabData;

    void ToObj();
};
