#include "Classes/widgets/ErrorAlert.h"

#include "Classes/widgets/Order.h"

namespace {
constexpr float fontSize = 22.5f;
constexpr float fadeSeconds = 4;
constexpr Size oneLine{346.2f, 37}, twoLines{346.2f, 74};
constexpr std::size_t bytesOfOneLine = 45;  // 15 Chinese characters
}  // namespace

void ErrorAlert::tell(const std::string& text) {
    closeAll();
    create()->showAlert(ALERT_TYPE::ok, text);
}

void ErrorAlert::closeAll() {
    const Ref<Scene> scene = Stage::get().sceneForBoxes();
    if (!scene) return;
    const auto boxes = scene->children();
    for (const auto& box : boxes)
        if (auto* error = dynamic_cast<ErrorAlert*>(box.get())) error->close();
}

void ErrorAlert::showAlert(ALERT_TYPE, const std::string& title, const std::string& message, const std::string&,
                           Alert::Handler, Alert::Handler, float, Alert::Timeout) {
    if (Scene* scene = Stage::get().sceneForBoxes()) scene->add(this, order::boxDepth);
    auto ground = Sprite::fromFrame(FrameCache::find("alert_bg.png", "general3.plist"));
    if (!ground) ground = Sprite::create();
    const Size window = Stage::get().windowSize(), size = ground->contentSize();
    ground->setPosition(window.width / 2, window.height / 2);
    add(ground);

    const std::string text = title + message;
    const auto label = Label::create(text, fontSize);
    label->setOutline(1.5f, {0, 0, 0});  // the ground is clear at its ends
    label->setVerticalAlign(VerticalAlign::center);
    label->setDimensions(text.size() > bytesOfOneLine ? twoLines : oneLine);
    label->setRoom(label->dimensions());
    label->setPosition(size.width / 2, size.height / 2);
    ground->add(label);

    ground->run(sequence({fadeOut(fadeSeconds), call(this, &ErrorAlert::close)}));
    label->run(fadeOut(fadeSeconds));
}
