#include "events/props/BossObjects.h"

#include "engine/object/Read.h"

DESCRIBE(SrWilmaroObject, DynamicLevelObject, FIELDS(), METHODS())
DESCRIBE(HardOkkoObject, DynamicLevelObject, FIELDS(), METHODS())
DESCRIBE(EspirroObject, DynamicLevelObject, FIELDS(), METHODS())
DESCRIBE(CyberVelmoObject, DynamicLevelObject, FIELDS(), METHODS())
DESCRIBE(TatalmiroObject, AirborneLevelObject, FIELDS(), METHODS())
DESCRIBE(BigBossEvent, AirborneLevelObject, FIELDS(), METHODS())
DESCRIBE(BigBossIntroSound, Component, FIELDS(m_audio1, m_audio2), METHODS(PlaySound1, PlaySound2))

// Written out, for "FixY" is called with a height or without one.
const TypeInfo& AirborneLevelObject::Type() {
    auto fixY = [](Object& object, const Values& arguments) {
        auto& self = static_cast<AirborneLevelObject&>(object);
        // No argument, or one that doesn't read as a float, falls back to the present height.
        self.FixY(arguments.empty() ? self.Position().y
                                    : arguments[0].As<float>().value_or(self.Position().y));
        return true;
    };
    static const TypeInfo type{"AirborneLevelObject",
                               &DynamicLevelObject::Type(),
                               {FOR_EACH(DESCRIBE_FIELD, AirborneLevelObject, shadow, y, onGround)},
                               {DESCRIBE_METHOD(AirborneLevelObject, OnGround) Method{"FixY", fixY, {}}}};
    return type;
}

void AirborneLevelObject::FixY(float newY) {
    y = newY;
    onGround = false;
}

void AirborneLevelObject::MovimentationProcessor() {
    // With y = 100 and the figure risen to 180, the reference stays at 100. It is set before the
    // shadow is updated.
    v2_groundReference = {Position().x, onGround ? Position().y : y};
    if (shadow) shadow->UpdateShadow();
}

void BigBossIntroSound::PlaySound1() {
    if (m_audio1) m_audio1->PlaySFX();
}
void BigBossIntroSound::PlaySound2() {
    if (m_audio2) m_audio2->PlaySFX();
}
