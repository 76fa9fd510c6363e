// ArrivalPage: greets a signed-in user for whom nothing else opens, and leads back.
#pragma once

class ArrivalPage final : public Behaviour {
    DESCRIBED(ArrivalPage)

    // Opens unless somebody listens to the message of the page that belongs here.
    static void OpenInsteadOf(EnumId message);
    static void Close();

    void OnSignOut();
};
