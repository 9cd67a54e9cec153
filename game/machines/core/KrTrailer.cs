namespace Kr.MachineSystem;

/// <summary>A machine that is towed.</summary>
public sealed class KrTrailer : KrMachine
{
    public override KrMachineType MachineType => KrMachineType.Trailer;

    public override KrMachineState DefaultState => KrMachineState.Drive;

    public override bool IsInReverse => HasConnectedActiveCoupling && ConnectedActiveMachine!.IsInReverse;

    public override bool IsBraking => HasConnectedActiveCoupling && ConnectedActiveMachine!.IsBraking;

    protected override void SetupReferences() => SetupReferencesFromController();

    /// <summary>Stands still, with the machine that tows it, while its outriggers move by themselves.</summary>
    protected override void OnUpdateMachine()
    {
        base.OnUpdateMachine();
        if (isStabilized || !StabilizersMoving) return;
        ForceBrake = true;
        if (HasConnectedActiveCoupling) ConnectedActiveMachine!.ForceBrake = true;
    }

    public override void OnStore()
    {
        base.OnStore();
        data.persistenceData.isActive = false;
    }
}
