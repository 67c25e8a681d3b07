#include "Classes/fight/SpecialSkillView.h"

#include "Classes/data/ConfigDatabase.h"
#include "Classes/fight/BattlePictures.h"
#include "Classes/widgets/GameSceneControl.h"

namespace {

enum Kind { figureAndWord = 1, fourWords = 2, ownLayout = 3 };
constexpr int effectFrames = 4;
constexpr float effectSeconds = 0.15f;
constexpr std::size_t wordCount = 4;
constexpr int layoutDepth = 99;

constexpr const char* layout = "SpecialSkillView.ccbi";
constexpr const char *grounds = "specialskill_grounds.plist", *roles = "specialskill_roles.plist",
                     *words1 = "specialskill_words1.plist", *words2 = "specialskill_words2.plist";

std::string effectSheet(const std::string& ground) {
    return "specialskill_" + ground + ".plist";
}

bool setPicture(Sprite& sprite, const std::string& frame, const char* sheet) {
    const auto picture = FrameCache::find(frame, sheet);
    if (picture) sprite.setFrame(picture);
    return picture != nullptr;
}

}  // namespace

void SpecialSkillExView::bind(Binder& layout) {
    layout.member("_word", _word);
}

void SpecialSkillExView::onEnter() {
    Layer::onEnter();
    setScale(_facesRight ? 1 : -1, 1);
    for (const auto& word : _word) word->setFlipX(!_facesRight);
}

// Mirrored words would be read from the last to the first, unless they stand above each other.
void SpecialSkillExView::face(bool right) {
    if (_facesRight != right)
        for (std::size_t i = 0, k = _word.size(); i + 1 < k--; ++i) {
            const Vec2 first = _word[i]->position(), last = _word[k]->position();
            _word[i]->setPosition(last.x, first.y);
            _word[k]->setPosition(first.x, last.y);
        }
    _facesRight = right;
}

Ref<SpecialSkillView> SpecialSkillView::open(Node* owner) {
    return readLayoutAs<SpecialSkillView>(layout, GameSceneControl::screenClasses(), owner);
}

bool SpecialSkillView::init() {
    setVisible(false);
    return Layer::init();
}

void SpecialSkillView::bind(Binder& layout) {
    layout.member("_groundSprite", _groundSprite)
        .member("_effectSprite", _effectSprite)
        .member("_bodySprite", _bodySprite)
        .member("_wordSprite", _wordSprite)
        .member("_lineSprite", _lineSprite)
        .member("_words", _words)
        .member("_layer", _layer);
}

// Sheet by sheet: the layouts ask for several at once.
void SpecialSkillView::wantPictures(BattlePictures& pictures, int skillId) {
    const auto* skill = util::tables().getSpecialSkillByID(skillId);
    if (!skill) return;
    pictures.want({effectSheet(skill->getGround()), grounds, roles, words1, words2, layout});
    if (skill->getSkillType() == ownLayout) pictures.want({skill->getWord1()});
}

void SpecialSkillView::begin(int skillId, bool playLeft) {
    _skillId = skillId;
    const auto* skill = util::tables().getSpecialSkillByID(skillId);
    const bool own = skill && skill->getSkillType() == ownLayout;
    _layer->setVisible(!own);
    const bool shown = skill && (own ? playRulai(skill->getWord1(), playLeft) : show(*skill));
    setVisible(shown);
    if (!shown) completed();
}

bool SpecialSkillView::show(const gameobject::SpecialSkill& skill) {
    if (!showGround(skill.getGround())) return false;
    return skill.getSkillType() == figureAndWord ? beginType1(skill) : beginType2(skill);
}

bool SpecialSkillView::showGround(const std::string& ground) {
    if (!setPicture(*_groundSprite, "specialskill_" + ground + "_ground.png", grounds)) return false;
    for (const auto& line : _lineSprite)
        if (!setPicture(*line, "specialskill_" + ground + "_line.png", grounds)) return false;

    FrameCache::holdSheet(effectSheet(ground));
    PictureSequence effect{{}, effectSeconds};
    for (int i = 1; i <= effectFrames; ++i)
        if (auto frame = FrameCache::find(format("specialskill_%s_%d.png", ground.c_str(), i)))
            effect.frames.push_back(std::move(frame));
    _effectSprite->stopActions();
    _effectSprite->setVisible(!effect.frames.empty());
    if (!effect.frames.empty()) _effectSprite->run(repeatForever(play(std::move(effect))));
    return true;
}

bool SpecialSkillView::beginType1(const gameobject::SpecialSkill& skill) {
    if (!setPicture(*_wordSprite, skill.getWord1() + ".png", words1)) return false;
    if (!setPicture(*_bodySprite, skill.getBody() + ".png", roles)) return false;
    SequencePlayer::of(this)->onEnd({this, &SpecialSkillView::close});
    runSequence(this, "begin");
    return true;
}

bool SpecialSkillView::beginType2(const gameobject::SpecialSkill& skill) {
    for (std::size_t i = 0; i < std::min(_words.size(), wordCount); ++i) {
        const std::string word = format("%s_%d.png", skill.getWord1().c_str(), int(i) + 1);
        if (!setPicture(*_words[i], word, words2)) return false;
    }
    SequencePlayer::of(this)->onEnd({this, &SpecialSkillView::close});
    runSequence(this, "begin2");
    return true;
}

bool SpecialSkillView::playRulai(const std::string& layoutFile, bool playLeft) {
    _exView = readLayoutAs<SpecialSkillExView>(layoutFile, GameSceneControl::screenClasses(), this);
    if (!_exView) return false;
    SequencePlayer::of(_exView.get())->onEnd({this, &SpecialSkillView::close});
    _exView->face(playLeft);
    runSequence(_exView.get(), "begin");
    const Size all = contentSize(), size = _exView->contentSize();
    _exView->setPosition((all.width - size.width) / 2, (all.height - size.height) / 2);
    add(_exView, layoutDepth);
    ownPart()->setVisible(false);
    return true;
}

void SpecialSkillView::close() {
    cutShort();
    completed();
}

void SpecialSkillView::cutShort() {
    SequencePlayer::of(this)->onEnd({});
    _effectSprite->stopActions();
    if (const auto own = std::exchange(_exView, nullptr)) {
        own->removeFromParent();
        ownPart()->setVisible(true);
    }
    setVisible(false);
}

void SpecialSkillView::completed() {
    const auto handler = _completed;
    handler();
}
