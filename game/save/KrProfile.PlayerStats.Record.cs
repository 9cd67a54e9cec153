/*
 * Saves, loads and compares the statistics of a company. Write puts out the totals, then the
 * machines and the missions, with a count before each group, and last four lists; Read takes them
 * up in the same order. Totals serves both directions, so the two cannot disagree about the single
 * figures. Read puts the parts into Guard or ReadEntries, so that damage costs a part or an entry
 * and the rest is still tried.
 */
using Kr.FileSystem;
using Kr.MachineSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

public sealed partial class KrProfile
{
    public sealed partial class PlayerStats
    {
        public void Write(BinaryWriter writer)
        {
            var fields = new KrRecordFields(writer);
            Totals(fields);
            WriteInt32(writer, machineStats.Count);
            foreach (MachineStatsData machine in machineStats.Values) machine.Write(writer);
            WriteInt32(writer, missionStats.Count);
            foreach (MissionStatsData mission in missionStats.Values) mission.Write(writer);
            fields.Of(seenMissions);
            fields.Of(seenMachines);
            fields.Of(manufacturers);
            fields.Of(completedHeroMissions);
        }

        /// <summary>Damage costs single entries; only the counts of machines and missions must be whole.</summary>
        public static PlayerStats Read(BinaryReader reader, float profileVersion)
        {
            var stats = new PlayerStats();
            var fields = new KrRecordFields(reader, profileVersion);
            // Totals fills the fields by reference: those read before the damage keep their
            // values, the others stay 0. The next part is read from where this one broke off.
            Guard("Player Basestats had to be reseted!", () => stats.Totals(fields));
            ReadEntries(reader, "Single MachineStatsData had to be reseted!", () =>
            {
                MachineStatsData machine = MachineStatsData.Read(reader, profileVersion);
                // The key comes from the entry itself, as Write puts out the values alone. Of two
                // entries with the same ID the first stays, and the second is dropped without an
                // exception.
                stats.machineStats.TryAdd(machine.machineID, machine);
            });
            ReadEntries(reader, "Single MissionStatsData had to be reseted!", () =>
            {
                MissionStatsData mission = StatsData.Read<MissionStatsData>(reader, profileVersion);
                stats.missionStats.TryAdd(mission.UID, mission);
            });
            // Both lists share one guard: when the missions break, the machines are not read and
            // stay empty.
            Guard("Seen Machines/Missions had to be reseted!", () =>
            {
                fields.After(0.4f).Of(stats.seenMissions);
                fields.After(0.5f).Of(stats.seenMachines);
            });
            // This list and the next have a guard each, so damage to the manufacturers does not
            // keep the hero missions from being tried.
            Guard("manufacturers had to be reseted!", () => fields.After(2.1f).Of(stats.manufacturers));
            Guard("completedHeroMissions had to be reseted!", () => fields.After(2.1f).Of(stats.completedHeroMissions));
            return stats;
        }

        /// <summary>
        /// currentSessionTime is left out, as it is not saved either. The lists must agree in their
        /// order too, not only in what they hold.
        /// </summary>
        public bool Equals(PlayerStats? other) =>
            other is not null && Approximately(overallTime, other.overallTime)
            && overallEarnedMoney == other.overallEarnedMoney && overallSpentMoney == other.overallSpentMoney
            && maximumBalance == other.maximumBalance && minimumBalance == other.minimumBalance
            && boughtMachines == other.boughtMachines && soldMachines == other.soldMachines && trafficCharges == other.trafficCharges
            && completedMissions == other.completedMissions && completedSubMissions == other.completedSubMissions
            && completedConditions == other.completedConditions && abortedMissions == other.abortedMissions
            && completedDigConditions == other.completedDigConditions && completedHookConditions == other.completedHookConditions
            && completedConcreteConditions == other.completedConcreteConditions
            && completedRoadConditions == other.completedRoadConditions
            && machineStats.DictEquals(other.machineStats) && missionStats.DictEquals(other.missionStats)
            && seenMissions.SequenceEqual(other.seenMissions) && seenMachines.SequenceEqual(other.seenMachines)
            && manufacturers.SequenceEqual(other.manufacturers) && completedHeroMissions.SequenceEqual(other.completedHeroMissions);

        /// <summary>
        /// The order of these lines is the order in the file. That is why soldMachines stands at
        /// the end and not beside boughtMachines: moving a line would give old files' figures to
        /// the wrong fields.
        /// </summary>
        private void Totals(KrRecordFields fields)
        {
            fields.Of(ref overallTime);
            fields.Of(ref overallEarnedMoney);
            fields.Of(ref overallSpentMoney);
            fields.Of(ref maximumBalance);
            fields.Of(ref minimumBalance);
            fields.Of(ref boughtMachines);
            fields.Of(ref completedMissions);
            fields.Of(ref completedSubMissions);
            fields.Of(ref completedConditions);
            fields.Of(ref abortedMissions);
            fields.Of(ref completedDigConditions);
            fields.Of(ref completedHookConditions);
            fields.Of(ref completedConcreteConditions);
            fields.Of(ref completedRoadConditions);
            fields.Of(ref soldMachines);
            fields.Of(ref trafficCharges);
        }

        /// <summary>
        /// Damaged entries are left out, and the log tells of the first one: there may be millions. The end of the data ends the whole
        /// record.
        /// </summary>
        private static void ReadEntries(BinaryReader reader, string warning, Action readEntry)
        {
            // This stands outside the try: without a usable count nobody knows where the entries
            // end, so an exception here leaves Read.
            int count = CheckCount(reader, ReadInt32(reader));
            bool isTold = false;
            for (int i = 0; i < count; i++)
            {
                // A broken entry uses up its turn. With a count of 3 and damage in the second, the
                // third turn begins where the second stopped, and at most two entries are kept.
                try { readEntry(); }
                catch (Exception e) when (e is not EndOfStreamException)
                {
                    if (!isTold) LogBroken(warning, e);
                    isTold = true;
                }
            }
        }
    }
}
