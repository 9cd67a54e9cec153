namespace Kr.MachineSystem;

/// <summary>The order of the catalogue: what the player can have first stands first.</summary>
public sealed class MachineDataComparer : IComparer<KrMachine.MachineData>
{
    public int Compare(KrMachine.MachineData? x, KrMachine.MachineData? y) => Key(x!).CompareTo(Key(y!));

    private static (KrEVOStage, int, int, int) Key(KrMachine.MachineData machine) =>
        (machine.unlockStage, machine.unlockLevel, TypeOrder(machine.type), machine.price);

    private static int TypeOrder(KrMachineType type) => type switch
    {
        KrMachineType.Vehicle => 0,
        KrMachineType.Trailer => 1,
        KrMachineType.Stationary => 2,
        _ => 3,
    };
}
