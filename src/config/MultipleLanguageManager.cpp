/*
 * Ties the manager to its singleton base and sends each of its three methods to NotYetBuilt(),
 * whose result the text lookup hands back to its caller.
 */
#include "config/MultipleLanguageManager.h"

namespace MultipleLanguage {

DESCRIBE(MultipleLanguageManager, Singleton<MultipleLanguageManager>)

void MultipleLanguageManager::EnterLanguageUIPrefab(const Ref<Node>&) { NotYetBuilt(); }
void MultipleLanguageManager::ExitLanguageUIPrefab(const Ref<Node>&) { NotYetBuilt(); }
std::string MultipleLanguageManager::MultipleLanguageText_Get(const std::string&,
                                                              const std::vector<std::string>&) {
    return NotYetBuilt();
}

} // namespace MultipleLanguage
