using Kr.MachineSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

public sealed partial class KrProfile
{
    public sealed partial class PlayerStats
    {
        public void Write(BinaryWriter writer)
        {
            WriteSingle(writer, overallTime);
            WriteInt32(writer, overallEarnedMoney);
            WriteInt32(writer, overallSpentMoney);
            WriteInt32(writer, maximumBalance);
            WriteInt32(writer, minimumBalance);
            WriteInt32(writer, boughtMachines);
            WriteUInt32(writer, completedMissions);
            WriteUInt32(writer, completedSubMissions);
            WriteUInt32(writer, completedConditions);
            WriteUInt32(writer, abortedMissions);
            WriteUInt32(writer, completedDigConditions);
            WriteUInt32(writer, completedHookConditions);
            WriteUInt32(writer, completedConcreteConditions);
            WriteUInt32(writer, completedRoadConditions);
            WriteInt32(writer, soldMachines);
            WriteInt32(writer, trafficCharges);
            WriteInt32(writer, machineStats.Count);
            foreach (MachineStatsData machine in machineStats.Values) machine.Write(writer);
            WriteInt32(writer, missionStats.Count);
            foreach (MissionStatsData mission in missionStats.Values) mission.Write(writer);
            WriteList(writer, seenMissions, WriteString);
            WriteList(writer, seenMachines, static (writer, id) => WriteInt32(writer, (int)id));
            WriteList(writer, manufacturers, static (writer, id) => WriteInt32(writer, (int)id));
            WriteList(writer, completedHeroMissions, WriteString);
        }

        /// <summary>Damage costs single entries; only the counts of machines and missions must be whole.</summary>
        public static PlayerStats Read(BinaryReader reader, float profileVersion)
        {
            var stats = new PlayerStats();
            Guard("Player Basestats had to be reseted!", () => stats.ReadBaseStats(reader));
            ReadEntries(reader, "Single MachineStatsData had to be reseted!", () =>
            {
                MachineStatsData machine = MachineStatsData.Read(reader, profileVersion);
                stats.machineStats.Add(machine.machineID, machine);
            });
            ReadEntries(reader, "Single MissionStatsData had to be reseted!", () =>
            {
                MissionStatsData mission = StatsData.ReadEntry<MissionStatsData>(reader);
                stats.missionStats.Add(mission.UID, mission);
            });
            Guard("Seen Machines/Missions had to be reseted!", () =>
            {
                if (profileVersion > 0.4f) ReadList(reader, stats.seenMissions, ReadString);
                if (profileVersion > 0.5f) ReadList(reader, stats.seenMachines, static reader => (KrMachine.MachineID)ReadInt32(reader));
            });
            if (profileVersion <= 2.1f) return stats;
            Guard("manufacturers had to be reseted!",
                () => ReadList(reader, stats.manufacturers, static reader => (KrMachine.ManufacturerID)ReadInt32(reader)));
            Guard("completedHeroMissions had to be reseted!", () => ReadList(reader, stats.completedHeroMissions, ReadString));
            return stats;
        }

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

        private void ReadBaseStats(BinaryReader reader)
        {
            overallTime = ReadSingle(reader);
            overallEarnedMoney = ReadInt32(reader);
            overallSpentMoney = ReadInt32(reader);
            maximumBalance = ReadInt32(reader);
            minimumBalance = ReadInt32(reader);
            boughtMachines = ReadInt32(reader);
            completedMissions = ReadUInt32(reader);
            completedSubMissions = ReadUInt32(reader);
            completedConditions = ReadUInt32(reader);
            abortedMissions = ReadUInt32(reader);
            completedDigConditions = ReadUInt32(reader);
            completedHookConditions = ReadUInt32(reader);
            completedConcreteConditions = ReadUInt32(reader);
            completedRoadConditions = ReadUInt32(reader);
            soldMachines = ReadInt32(reader);
            trafficCharges = ReadInt32(reader);
        }

        /// <summary>A damaged entry is left out. The end of the data ends the whole record: a wild count must not fill the log.</summary>
        private static void ReadEntries(BinaryReader reader, string warning, Action readEntry)
        {
            int count = CheckCount(reader, ReadInt32(reader));
            for (int i = 0; i < count; i++)
            {
                try { readEntry(); }
                catch (Exception e) when (e is not EndOfStreamException) { LogBroken(warning, e); }
            }
        }

        private static void WriteList<T>(BinaryWriter writer, List<T> list, Action<BinaryWriter, T> write)
        {
            WriteInt32(writer, list.Count);
            foreach (T item in list) write(writer, item);
        }

        private static void ReadList<T>(BinaryReader reader, List<T> list, Func<BinaryReader, T> read)
        {
            int count = CheckCount(reader, ReadInt32(reader));
            for (int i = 0; i < count; i++) list.Add(read(reader));
        }
    }
}
