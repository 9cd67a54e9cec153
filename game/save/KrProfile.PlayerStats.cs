/*
 * Holds what a company has done, as plain figures, as entries for each machine and mission, and as
 * lists of what the player has seen or reached. The profile's own methods change the figures and
 * entries directly; the lists change only through the Add and Remove methods here or when a record
 * is read. The methods for the screens turn figures into translated rows. As overallTime grows
 * only when the time tracking is reset, the row for it adds the active profile's PlayedTime.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;

namespace Kr.Persistence;

public sealed partial class KrProfile
{
    /// <summary>The statistics of a company.</summary>
    public sealed partial class PlayerStats : IEquatable<PlayerStats>
    {
        /// <summary>One row of a statistics screen.</summary>
        public readonly record struct StatsWrapper<T>(KrText id, T value);

        /// <summary>Seconds played, as of the last save: since the profile was loaded, and in all.</summary>
        public float currentSessionTime, overallTime;
        /// <summary>
        /// Two sums that both grow upwards: an expense of -500 adds 500 to overallSpentMoney.
        /// </summary>
        public int overallEarnedMoney, overallSpentMoney;
        /// <summary>
        /// A new profile sets both to its opening money. Left at 0, the minimum could not show the
        /// lowest balance, as the account does not go below 0.
        /// </summary>
        public int maximumBalance, minimumBalance;
        public int boughtMachines, soldMachines;
        /// <summary>
        /// A condition raises completedConditions and at most one of the four kinds below, so those
        /// may add up to less.
        /// </summary>
        public uint completedMissions, completedSubMissions, completedConditions, abortedMissions;
        public uint completedDigConditions, completedHookConditions, completedConcreteConditions, completedRoadConditions;

        /// <summary>The sum of all fines.</summary>
        public int trafficCharges;

        /// <summary>
        /// The key must equal the entry's own ID here and in missionStats: only the entries are
        /// saved, and the keys are taken from them on reading.
        /// </summary>
        internal readonly Dictionary<KrMachine.MachineID, MachineStatsData> machineStats = [];
        internal readonly Dictionary<string, MissionStatsData> missionStats = [];

        /// <summary>
        /// These lists are used as sets that keep their order: an id goes in only when it is not
        /// there yet.
        /// </summary>
        private readonly List<string> seenMissions = [], completedHeroMissions = [];
        private readonly List<KrMachine.MachineID> seenMachines = [];
        private readonly List<KrMachine.ManufacturerID> manufacturers = [];

        /// <summary>
        /// A figure below 0 means not counted yet and must not lessen the sum: -1, 40 and 5 give
        /// 45, not 44. The next two sums do the same.
        /// </summary>
        public int DiggedVolumen => machineStats.Values.Sum(static machine => Math.Max(0, machine.diggedVolumen));

        public int TransportedVolumen => machineStats.Values.Sum(static machine => Math.Max(0, machine.transportedVolumen));

        public int TransportedCargos => machineStats.Values.Sum(static machine => Math.Max(0, machine.transportedCargos));

        public bool MissionIsSeen(string id) => seenMissions.Contains(id);

        public bool MachineIsSeen(KrMachine.MachineID id) => seenMachines.Contains(id);

        /// <summary>These four tell whether the id is new.</summary>
        public bool AddSeenMission(string id) => seenMissions.AddIfNotContained(id);

        public bool AddSeenMachine(KrMachine.MachineID id) => seenMachines.AddIfNotContained(id);

        [Unused] public bool AddCompletedHeroMission(string id) => completedHeroMissions.AddIfNotContained(id);

        public bool AddManufacturer(KrMachine.ManufacturerID id) => manufacturers.AddIfNotContained(id);

        /// <summary>
        /// False when the id was not there. After a removal AddSeenMission reports the mission as
        /// new again.
        /// </summary>
        public bool RemoveSeenMission(string id) => seenMissions.Remove(id);

        /// <summary>The rows of the company's statistics.</summary>
        public List<StatsWrapper<string>> GetPlayerStats() =>
        [
            new(KrText.stats_overallTime, convertToTimeFormat((int)(overallTime + KrProfileManager.ActiveProfile.PlayedTime))),
            new(KrText.stats_overallEarnedMoney, MoneyText(overallEarnedMoney)),
            new(KrText.stats_overallSpentMoney, MoneyText(overallSpentMoney)),
            new(KrText.stats_minimumBalance, MoneyText(minimumBalance)),
            new(KrText.stats_maximumBalance, MoneyText(maximumBalance)),
            new(KrText.stats_boughtMachines, boughtMachines.ToString()),
            new(KrText.stats_soldMachines, soldMachines.ToString()),
            new(KrText.stats_overallTrafficCharges, MoneyText(trafficCharges)),
            new(KrText.stats_foundCollectibles, KrAchievementManager.GetAchievementValue(KrAchievements.CollectiblesFound).ToString()),
        ];

        /// <summary>The rows of one machine; none when the player never had it.</summary>
        public List<StatsWrapper<string>> GetMachineStats(KrMachine.MachineID mId) =>
            !machineStats.TryGetValue(mId, out MachineStatsData? machine) ? [] :
            [
                new(KrText.stats_secondsUsed, convertToTimeFormat((int)machine.secondsUsed)),
                new(KrText.stats_inGameTimeOwned, convertToTimeFormat((int)machine.inGameTimeOwned)),
                new(KrText.stats_coveredDistance, KrText.map_Metres.Translate(Written.Number(machine.coveredDistance, "N0"))),
            ];

        /// <summary>Hours and minutes, or minutes alone within the first hour.</summary>
        public static string convertToTimeFormat(int seconds)
        {
            // Whole division drops the seconds. 3725 gives 1 hour, and 3725 / 60 = 62 minutes, of
            // which % 60 leaves 2, shown as 02 behind the hour; 2750 gives 0 hours and 45 minutes
            // alone.
            int hours = seconds / 3600;
            int minutes = seconds / 60 % 60;
            string minuteUnit = KrText.startScreen_minShort.Translate();
            return hours == 0 ? $"{minutes} {minuteUnit}" : $"{hours} {KrText.startScreen_hourShort.Translate()} {minutes:D2} {minuteUnit}";
        }

        private static string MoneyText(int value) => KrUIHelper.GetMoneyString(value, KrUIHelper.KrColorFormat.Disabled, true, true);
    }
}
