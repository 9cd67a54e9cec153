using Kr.FileSystem;
using Kr.MachineSystem;

namespace Kr.Mission;

/// <summary>
/// Loose material that the running mission has put into machines: a mixer that comes full, or concrete for a lesson. Nobody buys it back,
/// and what is left of it goes with the mission.
/// </summary>
public sealed class KrMissionGifts
{
    /// <summary>For each machine that got something, the cubic metres in it that are the player's own.</summary>
    private readonly Dictionary<KrMachine.MachineID, float> own = [];

    /// <summary>Called before something is put into the machine.</summary>
    public void Note(KrMachine machine) => own.TryAdd(machine.data.machineID, KrMachineLoad.VolumeOf(machine));

    /// <summary>Something has been given, and the mission goes on.</summary>
    public bool IsAny => own.Count > 0;

    /// <summary>What was given stays so in another machine. Called before it is poured there.</summary>
    public void Pass(KrMachine from, KrMachine? to)
    {
        if (to && to != from && own.ContainsKey(from.data.machineID) && !own.ContainsKey(to.data.machineID)) Note(to);
    }

    /// <summary>The player has bought more for a machine that got something.</summary>
    public void NoteBought(KrMachine.MachineID id, float volume)
    {
        if (own.TryGetValue(id, out float before) && KrMachineManager.Instance.GetMachine(id) is { } machine)
            own[id] = MathF.Min(before, KrMachineLoad.VolumeOf(machine)) + volume;
    }

    /// <summary>How much of its load is the player's own, from 0 to 1.</summary>
    public float ShareOfPlayer(KrMachine machine)
    {
        float volume = KrMachineLoad.VolumeOf(machine);
        return volume > 0 && own.TryGetValue(machine.data.machineID, out float mine) ? MathF.Min(1, mine / volume) : 1;
    }

    /// <summary>Of the cubic metres that have just come out of a machine, the player's own. What was given goes first.</summary>
    public float OwnPartOf(KrMachine.MachineID id, float taken)
    {
        if (!own.TryGetValue(id, out float mine) || KrMachineManager.Instance.GetMachine(id) is not { } machine) return taken;
        float left = KrMachineLoad.VolumeOf(machine);
        return MathF.Min(mine, left + taken) - MathF.Min(mine, left);
    }

    /// <summary>The mission is over. It still counts as one that gave something: buckets that got some are stored only now.</summary>
    public void TakeBack()
    {
        foreach (KrMachine.MachineID id in own.Keys.ToArray())
        {
            if (KrMachineManager.Instance.GetMachine(id) is { } machine) TakeBack(machine);
            own[id] = float.MaxValue; // all that is left in it
        }
    }

    private void TakeBack(KrMachine machine)
    {
        float left = ShareOfPlayer(machine);
        if (left == 1) return;
        foreach (IKrFillState holder in machine.fillStateProvider)
        {
            float share = holder.FillState * left;
            if (holder is KrBulkCargoComponent bed) bed.ClearCargo(refreshFillstate: true);
            if (holder is KrConcreteGathererComponent || share > 0) holder.FillState = share;
        }
    }

    internal void Fields(KrRecordFields fields) => fields.Of(own, static (fields, ref machine, ref volume) =>
    {
        fields.Of(ref machine);
        fields.Of(ref volume);
        volume = float.MaxNumber(0, volume); // also for what is no number, from a damaged file
    });
}
