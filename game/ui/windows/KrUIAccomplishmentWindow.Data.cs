using Kr.Mission;

namespace Kr.UI;

public sealed partial class KrUIAccomplishmentWindow
{
    public enum KrAccomplishmentType { None = 0, Achievement = 1, Location = 2, MissionState = 3 }

    /// <summary>What is celebrated: a place, a level of an achievement, or a part of a mission.</summary>
    public sealed class KrUIAccomplishmentWindowData : KrUIWindowData
    {
        public KrAccomplishmentType type;
        public KrLocation? location;
        public KrAchievement? achievement;

        /// <summary>The first is 1.</summary>
        public int unlockedLevel;
        public KrMissionOperation missionState;

        /// <summary>Money; 0 for none.</summary>
        public int missionStateReward;

        /// <summary>Runs when the banner has gone, for whatever reason.</summary>
        public Action? finishedCallback;

        /// <summary>Only a place that is new to the player is announced with a sound.</summary>
        public KrUIAccomplishmentWindowData(KrLocation location)
        {
            type = KrAccomplishmentType.Location;
            this.location = location;
            soundOnOpen = location.type != KrLocationType.Homebase && !location.Discovered;
        }

        public KrUIAccomplishmentWindowData(KrAchievement achievement, int unlockedLevel)
        {
            type = KrAccomplishmentType.Achievement;
            this.achievement = achievement;
            this.unlockedLevel = unlockedLevel;
        }

        public KrUIAccomplishmentWindowData(KrMissionOperation missionOperation, int reward, Action? finishedCallback)
        {
            type = KrAccomplishmentType.MissionState;
            missionState = missionOperation;
            missionStateReward = reward;
            this.finishedCallback = finishedCallback;
        }

        public bool IsAborted => missionState is KrMissionOperation.AbortSubmission or KrMissionOperation.AbortCondition;

        public override KrUISoundId WindowOpenSound => type switch
        {
            KrAccomplishmentType.Location => KrUISoundId.FOUND_LOCATION,
            KrAccomplishmentType.Achievement => KrUISoundId.ACHIEVMENT_UNLOCKED,
            KrAccomplishmentType.MissionState => IsAborted ? KrUISoundId.ABORT_MISSION : KrUISoundId.CONDITION_COMPLETE,
            _ => KrUISoundId.NONE,
        };
    }
}
