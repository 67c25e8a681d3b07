/*
 * A closing screen withdraws from NetClient, so no late reply reaches it.
 */
#include "Classes/net/GameLayerData.h"

#include "Classes/net/NetClient.h"

GameLayerData::~GameLayerData() {
    NetClient::forget(this);
}
