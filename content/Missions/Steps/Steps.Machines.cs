using Kr.Mission;

namespace Kr.Content.Missions;

// Steps that are done with the controls of a machine.
internal static partial class Steps
{
    /// <summary>Change a machine from driving to working, or back.</summary>
    public static Step Mode(KrMachine.MachineID machine, KrMachineState mode = KrMachineState.Function1) =>
        Step.Of<KrConditionMachineModeSwitched>("Mode", MINUTES_OF_A_HINT, condition =>
        {
            condition.machineID = machine;
            condition.nextState = mode;
            condition.disableOtherItems = false;
        });

    /// <summary>Move a part into a range of its way; 0 and 1 are the ends.</summary>
    public static Step Move(KrMachine.MachineID machine, int part, float from, float to) =>
        Step.Of<KrConditionMovementComponentState>("Move", MINUTES_OF_A_HINT, condition =>
        {
            condition.part.machineID = machine;
            condition.part.componentID = part;
            condition.minState = from;
            condition.maxState = to;
        });

    /// <summary>Fill a bucket, bed or drum to a share of what it holds.</summary>
    /// <param name="part">-1 for the only holder that the machine has.</param>
    public static Step Load(KrMachine.MachineID machine, float share, int part = -1) =>
        Step.Of<KrConditionMachineFill>("Load", MINUTES_OF_A_HINT, condition =>
        {
            condition.holders.machineID = machine;
            condition.holders.componentID = part;
            condition.fillState = share;
        });

    /// <summary>Empty it down to a share of what it holds.</summary>
    public static Step Tip(KrMachine.MachineID machine, float share = 0.1f, int part = -1) =>
        Step.Of<KrConditionMachineFill>("Tip", MINUTES_OF_A_HINT, condition =>
        {
            condition.holders.machineID = machine;
            condition.holders.componentID = part;
            condition.fillDirection = FillDirection.Empty;
            condition.fillState = share;
        });

    /// <summary>Take a piece of cargo up, by hook or fork.</summary>
    public static Step Hook(string cargo = "", float minutes = MINUTES_OF_A_HINT) =>
        Step.Of<KrConditionCargoConnected>("Hook", minutes, condition =>
        {
            condition.cargoID = cargo;
            condition.connectType = KrConditionCargoConnected.CargoConnectedType.Connect;
        });
}
