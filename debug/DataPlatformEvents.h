// Where another platform's telemetry would be attached: one call for each thing it wants to hear of.
#pragma once

#include <array>
#include <cstdint>
#include <string>

namespace DataPlatform::Events {
using Guid = std::array<uint8_t, 16>;
using Text = const std::string&;

#define EVENT(name, ...) \
    inline void name(__VA_ARGS__) {}

EVENT(SendBeatsBoss, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendBeatsCybr1, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendBeatsDonaFizzia, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendBeatsEspirro, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendBeatsFinalBoss, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendBeatsHardko, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendBeatsTatalmiro, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendBeatsSrWilmaro, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendTulkaFullyUpgrades, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendVelmoFullyUpgrades, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendBuysAllUpgrades, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendKeskarFullyUpgrades, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendVyxFullyUpgrades, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendEntersBonusStage1, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendEntersBonusStage2, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendGaspyFullyUpgrades, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendFinishesCoop, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendFinishesOnElite, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendFinishesOnHard, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendFinishesOnNormal, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendFinishesWithBackers, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendFinishesWithCore, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendFinishesWithCouple, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendFinishesWithGirls, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendFinishesWithOkkoOnEasy, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendFinishesWithoutUsingSuper, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendFinishesWithLorvat, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendFirstAchievement, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendGrabsFood, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendYrselFullyUpgrades, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendOkkoFullyUpgrades, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendTalmsFullyUpgrades, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendKill99SameEnemy, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendLosesTrovalis, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendOrvinoFullyUpgrades, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendLysmarFullyUpgrades, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendLorvatFullyUpgrades, Text /*UserId*/, const Guid& /*PlayerSessionId*/)
EVENT(SendWinsVSMatch, Text /*UserId*/, const Guid& /*PlayerSessionId*/)

EVENT(SendDidComboHits, Text /*UserId*/, const Guid& /*PlayerSessionId*/, int /*MaxComboHits*/)
EVENT(SendDidHit, Text /*UserId*/, const Guid& /*PlayerSessionId*/, int /*Hits*/)
EVENT(SendGameProgress, Text /*UserId*/, const Guid& /*PlayerSessionId*/, float /*CompletionPercent*/)
EVENT(SendHallOfFameScore, Text /*UserId*/, const Guid& /*PlayerSessionId*/, int /*ScoreField*/)
EVENT(SendEnemyDefeated, Text /*UserId*/, int /*SectionId*/, const Guid& /*PlayerSessionId*/,
      Text /*MultiplayerCorrelationId*/, int /*GameplayModeId*/, int /*DifficultyLevelId*/,
      const Guid& /*RoundId*/, int /*PlayerRoleId*/, int /*PlayerWeaponId*/, int /*EnemyRoleId*/,
      int /*KillTypeId*/, float /*LocationX*/, float /*LocationY*/, float /*LocationZ*/,
      int /*EnemyWeaponId*/)
EVENT(SendPlayerDefeated, Text /*UserId*/, int /*SectionId*/, const Guid& /*PlayerSessionId*/,
      Text /*MultiplayerCorrelationId*/, int /*GameplayModeId*/, int /*DifficultyLevelId*/,
      const Guid& /*RoundId*/, int /*PlayerRoleId*/, int /*PlayerWeaponId*/, int /*EnemyRoleId*/,
      int /*EnemyWeaponId*/, float /*LocationX*/, float /*LocationY*/, float /*LocationZ*/)
EVENT(SendPlayerSpawned, Text /*UserId*/, int /*SectionId*/, const Guid& /*PlayerSessionId*/,
      Text /*MultiplayerCorrelationId*/, int /*GameplayModeId*/, int /*DifficultyLevelId*/,
      const Guid& /*RoundId*/, int /*PlayerRoleId*/, float /*LocationX*/, float /*LocationY*/,
      float /*LocationZ*/)
EVENT(SendItemUsed, Text /*UserId*/, int /*SectionId*/, const Guid& /*PlayerSessionId*/,
      Text /*MultiplayerCorrelationId*/, int /*GameplayModeId*/, int /*DifficultyLevelId*/, int /*ItemId*/,
      float /*LocationX*/, float /*LocationY*/, float /*LocationZ*/)
EVENT(SendObjectiveStart, Text /*UserId*/, int /*SectionId*/, const Guid& /*PlayerSessionId*/,
      Text /*MultiplayerCorrelationId*/, int /*GameplayModeId*/, int /*DifficultyLevelId*/,
      int /*ObjectiveId*/)
EVENT(SendObjectiveEnd, Text /*UserId*/, int /*SectionId*/, const Guid& /*PlayerSessionId*/,
      Text /*MultiplayerCorrelationId*/, int /*GameplayModeId*/, int /*DifficultyLevelId*/,
      int /*ObjectiveId*/, int /*ExitStatusId*/)
EVENT(SendSectionStart, Text /*UserId*/, int /*SectionId*/, const Guid& /*PlayerSessionId*/,
      Text /*MultiplayerCorrelationId*/, int /*GameplayModeId*/, int /*DifficultyLevelId*/)
EVENT(SendSectionEnd, Text /*UserId*/, int /*SectionId*/, const Guid& /*PlayerSessionId*/,
      Text /*MultiplayerCorrelationId*/, int /*GameplayModeId*/, int /*DifficultyLevelId*/,
      int /*ExitStatusId*/)
EVENT(SendMultiplayerRoundStart, Text /*UserId*/, const Guid& /*RoundId*/, int /*SectionId*/,
      const Guid& /*PlayerSessionId*/, Text /*MultiplayerCorrelationId*/, int /*GameplayModeId*/,
      int /*MatchTypeId*/, int /*DifficultyLevelId*/)
EVENT(SendMultiplayerRoundEnd, Text /*UserId*/, const Guid& /*RoundId*/, int /*SectionId*/,
      const Guid& /*PlayerSessionId*/, Text /*MultiplayerCorrelationId*/, int /*GameplayModeId*/,
      int /*MatchTypeId*/, int /*DifficultyLevelId*/, float /*TimeInSeconds*/, int /*ExitStatusId*/)
EVENT(SendPlayerSessionStart, Text /*UserId*/, const Guid& /*PlayerSessionId*/,
      Text /*MultiplayerCorrelationId*/, int /*GameplayModeId*/, int /*DifficultyLevelId*/)
EVENT(SendPlayerSessionResume, Text /*UserId*/, const Guid& /*PlayerSessionId*/,
      Text /*MultiplayerCorrelationId*/, int /*GameplayModeId*/, int /*DifficultyLevelId*/)
EVENT(SendPlayerSessionPause, Text /*UserId*/, const Guid& /*PlayerSessionId*/,
      Text /*MultiplayerCorrelationId*/)
EVENT(SendPlayerSessionEnd, Text /*UserId*/, const Guid& /*PlayerSessionId*/,
      Text /*MultiplayerCorrelationId*/, int /*GameplayModeId*/, int /*DifficultyLevelId*/,
      int /*ExitStatusId*/)
EVENT(SendPageView, Text /*UserId*/, const Guid& /*PlayerSessionId*/, Text /*Page*/, Text /*RefererPage*/,
      int /*PageTypeId*/, Text /*PageTags*/, Text /*TemplateId*/, Text /*Content*/)
EVENT(SendPageAction, Text /*UserId*/, const Guid& /*PlayerSessionId*/, int /*ActionTypeId*/,
      int /*ActionInputMethodId*/, Text /*Page*/, Text /*TemplateId*/, Text /*DestinationPage*/,
      Text /*Content*/)
EVENT(SendViewOffer, Text /*UserId*/, const Guid& /*PlayerSessionId*/, const Guid& /*OfferGuid*/,
      const Guid& /*ProductGuid*/)
EVENT(SendMediaUsage, Text /*AppSessionId*/, Text /*AppSessionStartDateTime*/, uint32_t /*UserIdType*/,
      Text /*UserId*/, Text /*SubscriptionTierType*/, Text /*SubscriptionTier*/, Text /*MediaType*/,
      Text /*ProviderId*/, Text /*ProviderMediaId*/, Text /*ProviderMediaInstanceId*/, const Guid& /*BingId*/,
      uint64_t /*MediaLengthMs*/, uint32_t /*MediaControlAction*/, float /*PlaybackSpeed*/,
      uint64_t /*MediaPositionMs*/, uint64_t /*PlaybackDurationMs*/, Text /*AcquisitionType*/,
      Text /*AcquisitionContext*/, Text /*AcquisitionContextType*/, Text /*AcquisitionContextId*/,
      int /*PlaybackIsStream*/, int /*PlaybackIsTethered*/, Text /*MarketplaceLocation*/,
      Text /*ContentLocale*/, float /*TimeZoneOffset*/, uint32_t /*ScreenState*/)

#undef EVENT
}  // namespace DataPlatform::Events
