/*
 * Holds plain values of the player's company, with the defaults that a new one starts from.
 * Loading overwrites them, and a field that an older save lacks keeps its default, so changing one
 * here also affects such saves.
 */
using Kr.Mission;

namespace Kr.Persistence;

public sealed partial class KrProfile
{
    /// <summary>What the player has earned, owns and has chosen.</summary>
    public sealed partial class PlayerData : IEquatable<PlayerData>
    {
        public float dayTime = 0.35f;
        public int activeAtomsphereSequenceId = -1;
        public float atmosphereSequenceTime;
        public float nextAtmosphereEvent = 1.234f;
        public List<KrBuildingType> unlockedBuildingTypes = [];

        internal int money = 50000;
        internal KrEVOStage unlockedEvoStage = KrEVOStage.EVO1, unlockedEvoStageBarriers = KrEVOStage.EVO1;

        /// <summary>The running month as it was last saved.</summary>
        internal float ecoCycleTime, ecoCycleDuration = 3600, newEcoCycleDuration;
        internal uint ecoCycleCount;

        /// <summary>
        /// Null until a record has been read or written; Activate then leaves the game's present
        /// settings alone.
        /// </summary>
        private KrGameSettings.GameSettingsData? settings;

        public PlayerStats PlayerStats { get; private set; } = new();

        public int Highscore { get; set; }

        public int BankruptCounter { get; set; }
    }
}
