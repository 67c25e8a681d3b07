#include "Classes/ui/equipment/EquipDebrisDongHua.h"

void EquipDebrisDongHua::bind(Binder& layout) {
    layout.member("_equipIcon", _equipIcon).member("_equipName", _equipName);
    layout.handler("doClose:", &EquipDebrisDongHua::close).handler("doDetail:", &EquipDebrisDongHua::doDetail);
}

void EquipDebrisDongHua::setUserEquipment(gameobject::UserEquipment* piece) {
    _piece = piece;
    _equipIcon->setEqIcon(piece->getEquipment().get(), true);
    _equipName->setText(piece->getEquipment()->getName());
}

void EquipDebrisDongHua::doDetail() {
    HeroCardIconItem::openEquipment(_piece.get(), nullptr);
    close();
}
