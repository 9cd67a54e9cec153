namespace Kr.MachineSystem;

/// <summary>
/// Lets leaves give way to the hook of a tower crane and to what hangs on it, as they do to other machines: its driver looks at that.
/// </summary>
public sealed class KrHookInSight : KrMachineComponent
{
    /// <summary>Metres round the load within which leaves give way, and from the hook down to the middle of a usual load.</summary>
    private const float RoomAround = 5, ToLoad = 2;

    public override void UpdateComponent()
    {
        if (KrMachineManager.CurrentMachine != machine) return;
        Vector3 hook = Transform.Position, load = hook - Vector3.UnitY * ToLoad;
        KrTyreFx.KrMachineBoundsMatrix.Tell((hook + load) / 2, RoomAround, hook, load, machine);
    }
}
