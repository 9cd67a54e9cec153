using Kr.Events;
using Kr.Localization;
using Kr.Mission;
using Function = Kr.UI.KrUIContextMenu.ContextMenuFunction;
using MenuType = Kr.UI.KrUIContextMenu.ContextMenuType;

namespace Kr.Content.Missions;

// Steps that are done with menus.
internal static partial class Steps
{
    /// <summary>Open or close a part of the interface.</summary>
    /// <param name="isPointedAt">The button that leads there is shown, and the game waits for it.</param>
    /// <param name="isInMenu">It is reached from the menu in which the step before ended, while the game stands still.</param>
    /// <param name="toGet">Whoever has this machine already has no need to look there.</param>
    /// <param name="isWork">Else the job is done before it, and no list of its work names it.</param>
    public static Step Screen(KrUIEventArgs.KrUIEventType screen, bool isPointedAt = true, bool isInMenu = false,
        KrMachine.MachineID toGet = KrMachine.MachineID.Undefined, bool isWork = true) =>
        Step.Of<KrConditionUIEvent>("Screen", MINUTES_OF_A_HINT, condition =>
        {
            condition.eventType = screen;
            condition.eventOnly = !isPointedAt;
            condition.machineToGet = toGet;
            if (!isWork)
            {
                condition.countInProgress = KrMissionConditionCountInProgress.Ignore;
                condition.showInMissionOverview = KrMissionConditionShowInOverview.Hide;
            }
            if (isInMenu) condition.gamePausedBehaviour = KrMissionGamePausedBehaviour.Update;
        });

    /// <summary>Have the way to a kind of place shown.</summary>
    public static Step Route(KrLocationType place, KrEVOStage stage = KrEVOStage.None) =>
        Step.Of<KrConditionStartNavigation>("Route", MINUTES_OF_A_HINT, condition =>
        {
            condition.locationType = place;
            condition.evoStage = stage;
        });

    /// <summary>Use an entry of a machine's menu.</summary>
    public static Step Menu(KrMachine.MachineID machine, Function entry, KrText text) =>
        Menu(MenuType.Machine, entry, text, condition => condition.machineID = machine);

    /// <summary>Use an entry of a location's menu.</summary>
    public static Step Menu(KrLocationType place, Function entry, KrText text, KrEVOStage stage = KrEVOStage.None) =>
        Menu(MenuType.Location, entry, text, condition =>
        {
            condition.locationType = place;
            condition.evoStage = stage;
        });

    private static Step Menu(MenuType menu, Function entry, KrText text, Action<KrConditionContextMenu> set) =>
        Step.Of<KrConditionContextMenu>("Menu", MINUTES_OF_A_HINT, condition =>
        {
            condition.contextMenuType = menu;
            condition.function = entry;
            condition.preTranslated = false;
            condition.useCustomID = true;
            condition.customID = text;
            set(condition);
        });
}
