#include "Classes/fight/SceneWidget.h"

namespace {
constexpr int additiveMode = 5;
constexpr float shortestDelay = 10;
}  // namespace

Ref<SceneDecorationWidget> SceneDecorationWidget::create(const std::string& type) {
    if (type == "decoration") return make<SceneDecorationWidget>();
    if (type == "effect") return make<SceneEffectWidget>();
    return nullptr;
}

bool SceneDecorationWidget::read(MapReader& reader) {
    _Name = reader.text();
    _X = reader.shortNumber();
    _Y = reader.shortNumber();
    _layerIndex = reader.byte();
    _FrameWidth = reader.shortNumber();
    _FrameHeight = reader.shortNumber();
    readDelay(reader);
    _PaintMode = reader.byte();
    reader.number();  // an argument for painting that nothing uses
    readKind(reader);
    return !reader.ended();
}

bool SceneDecorationWidget::readFrom(MapReader& reader, SceneManager& manager) {
    if (!read(reader) || _layerIndex >= int(manager.getLayers().size())) return false;
    _Image = makeImage(manager);
    if (!_Image) return false;
    if (_PaintMode == additiveMode) _Image->setBlend(additive);
    const int height = manager.getMapBackground()->getDisplayHeight();
    setPosition(float(_X), float(height - _Y + _FrameHeight / 2));
    add(_Image);
    return true;
}

Ref<Sprite> SceneDecorationWidget::makeImage(SceneManager&) {
    return Sprite::fromFile(_Name);
}

void SceneEffectWidget::readDelay(MapReader& reader) {
    _FrameDelay = float(reader.shortNumber());
}

void SceneEffectWidget::readKind(MapReader& reader) {
    reader.byte();  // always a sheet
}

Ref<Sprite> SceneEffectWidget::makeImage(SceneManager& manager) {
    const auto& frames = manager.framesOf(_Name);
    if (frames.empty()) return nullptr;
    auto image = Sprite::fromFrame(frames.front());
    image->run(repeatForever(play({frames, std::max(_FrameDelay, shortestDelay) / 1000})));
    return image;
}
