using Kr.Content.Machines;
using Kr.Localization;
using Kr.Mission;
using static Kr.Content.Missions.Acts;
using static Kr.Content.Missions.Steps;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;
using MenuType = Kr.UI.KrUIContextMenu.ContextMenuType;

namespace Kr.Content.Missions.Lessons;

/// <summary>
/// A lesson on the training ground about a family of machines. The player chooses one of them, from the dealer's list or among his own, and
/// is lent it if need be.
/// </summary>
internal abstract class Lesson : MissionPlan
{
    private const float MINUTES_OF_A_MOVE = 0.3f;

    /// <summary>Metres.</summary>
    private const float HALF_OF_A_GATE = 3;

    public override string? Site => "EVO1_Tutorial_001";

    public override int Fee => 2000;

    public override int Experience => 40;

    public override KrMissionMetaData Record => new()
    {
        missionType = KrMissionType.Tutorial,
        buildingType = KrBuildingType.Tutorial,
        evoStages = [KrEVOStage.EVO1],
        contractor = nameof(KrText.Hedda),
        difficulty = 1,
        neededPlayerLevel = 1,
        tutorialMachine = OnlyMachine,
        tutorialMachines = [.. Machines.Select(static machine => machine.Id)],
    };

    /// <summary>For a machine that has no siblings.</summary>
    protected virtual KrMachine.MachineID OnlyMachine => KrMachine.MachineID.Undefined;

    /// <summary>The family, and with it every machine that joins it.</summary>
    protected static IEnumerable<MachineDefinition> Family(Predicate<MachineDefinition> belongs) =>
        AllMachines.Definitions.Where(machine => !machine.Row.IsHidden && belongs(machine));

    /// <summary>Those with which the lesson can be taken. Without any it is for everybody.</summary>
    protected virtual IEnumerable<MachineDefinition> Machines => [];

    /// <summary>Levels the ground of the last lesson, and shapes it for this one.</summary>
    protected static Act[] Tidy(params Patch[] ground)
    {
        Act machines = Act.Of<KrActionResetMachine>("Tidy", static _ => { });
        Act level = Act.Of<KrActionResetTerrain>("Level", static reset => reset.keepTextures = false);
        return ground.Length > 0 ? [machines, level, Shape(ground)] : [machines, level];
    }

    /// <summary>Puts the chosen machine on the site, and the player into its seat.</summary>
    /// <param name="turn">Degrees; 0 looks away from the street.</param>
    /// <param name="fit">Changes the pose for some of the machines.</param>
    protected static Act Lend(Vector2 place, float turn, Func<KrMachine, KrPoint, KrPoint>? fit = null) =>
        PutChosen(place, turn, isEntered: true, fit);

    /// <summary>Moves it out of the way of the next machine.</summary>
    protected static Act PutAside(Vector2 place, float turn) => PutChosen(place, turn, isEntered: false);

    private static Act PutChosen(Vector2 place, float turn, bool isEntered, Func<KrMachine, KrPoint, KrPoint>? fit = null) =>
        Act.Of<KrActionSetMachine>("Lend the machine", lend =>
        {
            lend.useSelectedMachine = true;
            lend.rentMachine = true;
            lend.switchToMachine = isEntered;
            lend.position = new(place.X, 0.05f, place.Y);
            lend.rotation = Turn.Euler(0, turn, 0);
            lend.fit = fit;
        });

    /// <summary>Change the chosen machine from driving to working.</summary>
    protected static Step Mode(KrText hint) => Step.Of<KrConditionMachineModeSwitched>("Mode", MINUTES_OF_A_MOVE, static condition =>
    {
        condition.useSelectedMachine = true;
        condition.nextState = KrMachineState.Function1;
        condition.disableOtherItems = false;
    }).Opens(Hint(hint));

    /// <summary>Move a part of the chosen machine into a range of its way; 0 and 1 are the ends.</summary>
    /// <param name="part">Its number in each of the machines.</param>
    protected Step Move(Func<MachineDefinition, int> part, float from, float to, KrText hint)
    {
        MachineDefinition[] machines = [.. Machines];
        return Step.Of<KrConditionMovementComponentState>("Move", MINUTES_OF_A_MOVE, condition =>
        {
            condition.part.machineIDs = [.. machines.Select(static machine => machine.Id)];
            condition.part.componentIDs = [.. machines.Select(part)];
            condition.minState = from;
            condition.maxState = to;
        }).Opens(Hint(hint));
    }

    /// <summary>Use an entry of the chosen machine's menu.</summary>
    protected static Step MenuOfChosen(Function entry, KrText text) =>
        Step.Of<KrConditionContextMenu>("Menu", MINUTES_OF_A_MOVE, condition =>
        {
            condition.contextMenuType = MenuType.Machine;
            condition.selectionType = KrMissionMachineSelection.SelectedMachine;
            condition.function = entry;
            condition.preTranslated = false;
            condition.useCustomID = true;
            condition.customID = text;
        });

    /// <summary>Drive to a marked place on the site.</summary>
    protected static Step Go(Vector2 place, KrText hint, float half = HALF_OF_A_GATE) => Go(place, half).Opens(Hint(hint));

    protected static Step Go(Vector2 place, float half = HALF_OF_A_GATE) =>
        Step.Of<KrConditionMachineTrigger>("Go", MINUTES_OF_A_MOVE, condition =>
        {
            condition.areaType = KrMissionAreaType.Area;
            condition.showIndicator = true;
            condition.showPosts = false;
            condition.markerPoints = GateAt(place, half);
        });

    /// <summary>The corners of a marked place on the site.</summary>
    internal static List<Vector3> GateAt(Vector2 place, float half = HALF_OF_A_GATE) => Patch.Box(0, place, half * 2, half * 2).Marks;

    /// <summary>Fill the chosen machine's bucket or drum to a share of what it holds.</summary>
    protected static Step Load(float share) => Fill("Load", FillDirection.FillUp, share);

    /// <summary>Empty it down to a share.</summary>
    protected static Step Tip(float share = 0.1f) => Fill("Tip", FillDirection.Empty, share);

    private static Step Fill(string name, FillDirection direction, float share) =>
        Step.Of<KrConditionMachineFill>(name, MINUTES_OF_A_MOVE, condition =>
        {
            condition.holders.useSelectedMachine = true;
            condition.fillDirection = direction;
            condition.fillState = share;
        });
}
