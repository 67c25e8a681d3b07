#pragma once

#include "Classes/object/Skill.h"
#include "Classes/widgets/Common.h"

class BattlePictures;

// A cut-in with a layout of its own.
class SpecialSkillExView : public Layer {
public:
    static Ref<SpecialSkillExView> create() { return createWithInit<SpecialSkillExView>(); }
    void bind(Binder& layout) override;
    // For the enemy the cut-in is mirrored, but for its words.
    void onEnter() override;

    // To be called before the sequence begins.
    void face(bool right);

private:
    bool _facesRight = true;
    std::vector<Ref<Sprite>> _word;
};

// Fills the screen while a hero uses his special skill: a figure and a word, four words, or a layout of its own. One
// view plays all cut-ins of a battle.
class SpecialSkillView : public Layer {
public:
    static Ref<SpecialSkillView> create() { return createWithInit<SpecialSkillView>(); }
    // From its layout; null when that can't be read.
    static Ref<SpecialSkillView> open(Node* owner);
    bool init() override;
    void bind(Binder& layout) override;

    // The pictures of a cut-in that will come.
    static void wantPictures(BattlePictures& pictures, int skillId);
    // An id of specialskill2.json. The hero may look to the right or be mirrored.
    void begin(int skillId, bool playLeft);
    // At the end of each cut-in, also of one that can't be shown.
    void setAnimationCompletedCallback(Callback<void()> handler) { _completed = std::move(handler); }
    // Ends what plays, without telling.
    void cutShort();
    int getSkillId() const { return _skillId; }

private:
    bool show(const gameobject::SpecialSkill& skill);
    bool showGround(const std::string& ground);
    bool beginType1(const gameobject::SpecialSkill& skill);
    bool beginType2(const gameobject::SpecialSkill& skill);
    bool playRulai(const std::string& layoutFile, bool playLeft);
    void close();
    void completed();
    Node* ownPart() const { return childAt(1); }  // makes room for a layout of its own

    Ref<Sprite> _groundSprite, _effectSprite, _bodySprite, _wordSprite;
    std::vector<Ref<Sprite>> _lineSprite, _words;
    Ref<Layer> _layer;
    Ref<SpecialSkillExView> _exView;
    Callback<void()> _completed;
    int _skillId = 0;
};
