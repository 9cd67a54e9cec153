using Kr.FileSystem;
using Kr.MachineSystem;
using static Kr.FileSystem.KrBuiltinTypeSerializer;

namespace Kr.Persistence;

public sealed partial class KrProfile
{
    /// <summary>Statistics of one model of machine: what the player has done with it.</summary>
    public sealed class MachineStatsData(KrMachine.MachineID machineID) : IEquatable<MachineStatsData>
    {
        public readonly KrMachine.MachineID machineID = machineID;

        /// <summary>Metres.</summary>
        public float coveredDistance;
        public float secondsUsed;
        public DateTime ownedSince = DateTime.Now;

        /// <summary>Seconds of play since the machine joined the fleet.</summary>
        public float inGameTimeOwned;

        /// <summary>Seconds into the month at which it was bought or rented.</summary>
        public float ecoCycleTimeStamp = -1;

        /// <summary>These three begin at -1, also in saved games: nothing has been counted.</summary>
        public int diggedVolumen = -1, transportedVolumen = -1, transportedCargos = -1;
        public bool wasBoughtByPlayer;

        /// <summary>What the player has paid for the present machine, as a share of its price: less in a special offer.</summary>
        public float paidShare = 1;

        /// <summary>The distance that analytics know of.</summary>
        private float lastCoveredDistance;

        /// <summary>Reports the distance driven since the last report.</summary>
        public void SendCoveredDistance()
        {
            if (coveredDistance - lastCoveredDistance <= 1) return;
            KrAnalytics.LogVehicleMoved(machineID.ToString(), (coveredDistance - lastCoveredDistance) / 1000);
            lastCoveredDistance = coveredDistance;
        }

        public void Write(BinaryWriter writer)
        {
            WriteInt32(writer, (int)machineID);
            Fields(new(writer));
            SendCoveredDistance();
        }

        public static MachineStatsData Read(BinaryReader reader, float profileVersion)
        {
            var data = new MachineStatsData((KrMachine.MachineID)ReadInt32(reader));
            data.Fields(new(reader, profileVersion));
            data.lastCoveredDistance = data.coveredDistance;
            data.paidShare = float.IsNaN(data.paidShare) ? 1 : Math.Clamp(data.paidShare, 0, 1);
            return data;
        }

        private void Fields(KrRecordFields fields)
        {
            fields.Of(ref coveredDistance);
            fields.Of(ref secondsUsed);
            fields.Of(ref ownedSince);
            fields.Of(ref inGameTimeOwned);
            fields.Of(ref ecoCycleTimeStamp);
            fields.Of(ref diggedVolumen);
            fields.Of(ref transportedVolumen);
            fields.Of(ref transportedCargos);
            fields.After(1.5f).Of(ref wasBoughtByPlayer);
            fields.After(2.9f).Of(ref paidShare);
        }

        public bool Equals(MachineStatsData? other) =>
            other is not null && machineID == other.machineID && Approximately(coveredDistance, other.coveredDistance)
            && Approximately(secondsUsed, other.secondsUsed) && ownedSince == other.ownedSince
            && Approximately(inGameTimeOwned, other.inGameTimeOwned) && Approximately(ecoCycleTimeStamp, other.ecoCycleTimeStamp)
            && diggedVolumen == other.diggedVolumen && transportedVolumen == other.transportedVolumen
            && transportedCargos == other.transportedCargos && wasBoughtByPlayer == other.wasBoughtByPlayer && paidShare == other.paidShare;
    }
}
