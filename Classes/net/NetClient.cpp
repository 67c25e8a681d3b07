#include "Classes/net/NetClient.h"

void NetClient::forget(const GameLayerData*) {}
