#include "commerce/adverts/AdController.h"

DESCRIBE(AdController, Singleton<AdController>)

void AdController::InitCont(const std::string&, const Map<std::string, std::string>&) {
    NotYetBuilt();
}
