namespace Kr.Mission;

public static partial class KrMissionGenerator
{
    /// <summary>How many missions are offered from a stage of the game on.</summary>
    public sealed class GeneratorSettings
    {
        /// <summary>Holds from the time when the player has opened this stage.</summary>
        public KrEVOStage evoStage;

        /// <summary>Contracts of each stage.</summary>
        public int missionCountEVOI, missionCountEVOII, missionCountEVOIII, missionCountEVOIV;

        /// <summary>At most so many of a kind, over all stages.</summary>
        public int maxRoadRefurbishmentCount, maxRoadLandDevCount;

        public int MissionCount => missionCountEVOI + missionCountEVOII + missionCountEVOIII + missionCountEVOIV;
    }
}
