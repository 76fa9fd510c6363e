/*
 * Describes the QualityManager singleton, whose Init only calls NotYetBuilt.
 */
#include "scene/QualityManager.h"

DESCRIBE(QualityManager, CSingletion<QualityManager>)

void QualityManager::Init() { NotYetBuilt(); }
