#include "Classes/ui/destiny/DestinyInfo.h"

#include "Classes/ui/destiny/DestinyEquipment.h"
#include "Classes/ui/main/HomeScene.h"
#include "Classes/widgets/Alert.h"
#include "Classes/widgets/HeroLook.h"

using gameobject::Destiny;
using gameobject::UserDestiny;

void DestinyInfo::openDestinyInfo(UserDestiny* destiny, DUpgradeOpenType from) {
    open<DestinyInfo>("DestinyInfo.ccbi", [=](DestinyInfo& info) {
        info._destiny = destiny;
        info._from = from;
        info.onInit();
    });
}

void DestinyInfo::openDestinyInfo(const Destiny* kind) {
    const auto destiny = UserDestiny::create();
    destiny->setGridId(kind->getGridID());
    destiny->setLevel(kind->getLevel());
    destiny->setDestiny(kind);
    openDestinyInfo(destiny.get(), DUpgradeOpenType::introduction);
}

void DestinyInfo::bind(Binder& layout) {
    layout.member("_destinyIcon", _destinyIcon).member("_nameLabel", _nameLabel).member("_lvLabel", _lvLabel);
    layout.member("_descLabel", _descLabel).member("_btn1Sprite", _btn1Sprite);
    layout.member("_btn2Sprite", _btn2Sprite).member("_btn3Sprite", _btn3Sprite);
    layout.handler("openDestinyUpgrade:", &DestinyInfo::openDestinyUpgrade)
        .handler("openDestinyChange:", &DestinyInfo::openDestinyChange)
        .handler("closeDestinyInfo:", &DestinyInfo::close);
}

void DestinyInfo::onInit() {
    const Destiny& kind = *_destiny->getDestiny();
    _destinyIcon->show(_destiny.get());
    _destinyIcon->setVisibleType(3);
    _nameLabel->setText(kind.getName());
    _nameLabel->setColor(qualityLook(kind.getQuality()).name);
    _lvLabel->setText(std::to_string(kind.getLevel()));
    _descLabel->setText(destinyText(kind));
    _btn1Sprite->setVisible(_from == DUpgradeOpenType::worn);
    _btn2Sprite->setVisible(_from == DUpgradeOpenType::extraction);
    _btn3Sprite->setVisible(_from == DUpgradeOpenType::introduction);
}

void DestinyInfo::openDestinyUpgrade() {
    constexpr int green = 2;
    close();
    const auto refuse = [](const char* reason) { Alert::create()->showAlert(ALERT_TYPE::ok, "命格升级", reason, ""); };
    if (_destiny->getLevel() >= Destiny::topLevel) return refuse("已满级");
    if (_destiny->getDestiny()->getQuality() < green) return refuse("白色品质无法升级");
    inHome<&HomeScene::openDestinyUpgrade>(_destiny.get(), _from);
}

void DestinyInfo::openDestinyChange() {
    close();
    HomeScene* home = HomeScene::getInstance();
    if (!home) return;
    const auto* page = home->screen<DestinyEquipment>();
    const Ref<gameobject::UserHero> hero = page ? page->getUserHero() : _destiny->getUserHero().lock();
    if (hero) home->openDestinyList(hero.get(), _destiny.get());
}
