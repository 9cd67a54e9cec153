/*
 * Turns one step of another condition into the completion of this one. InitCondition looks up the
 * drilling condition and hooks a handler to the callback of the chosen step; the handler sets a
 * flag, and CheckCondition reports 1 once it is set. The hook has to be in place before the step
 * happens, because an earlier callback leaves no mark here. Reset and restore clear the flag but
 * leave the hook.
 */
using Kr.Localization;
using Kr.UI;

namespace Kr.Mission;

/// <summary>Waits for one of the steps of a drilling task of the same mission, so that a lesson can speak of it.</summary>
public sealed class KrConditionDrillingTutorial : KrMissionCondition
{
    /// <summary>The uid of the drilling task.</summary>
    public string drillingConditionID = "";

    /// <summary>The step that is waited for. The first one that is set counts.</summary>
    public bool firstPipeSet, firstHoleDrilled, secondPipeSet, secondHoleDrilled;

    private KrConditionDrilling? drillingCondition;
    private bool triggered;

    public override bool ShowInMissionOverviewOverride => false;

    public override string InfoText => firstPipeSet ? "First Pipe Set" : firstHoleDrilled ? "First Hole Drilled"
        : secondPipeSet ? "Second Pipe Set" : secondHoleDrilled ? "Second Hole Drilled" : "";

    public override bool InitCondition(KrMissionConditionRestoreData? restoreData)
    {
        drillingCondition = Mission.GetStructureObjectByID(drillingConditionID, searchActions: false) as KrConditionDrilling;
        // The cast gives null for an object of another type, so a wrong uid and a uid of something
        // else end in the same error.
        if (!drillingCondition)
        {
            Log.Error(DebugHeader + "Could not find drilling condition");
            return false;
        }
        // Same order as in InfoText, so text and hook agree: with firstHoleDrilled and
        // secondPipeSet both true, both use the first hole.
        if (firstPipeSet)
        {
            drillingCondition.firstPipeSetCallback += OnCallback;
            drillingCondition.conditionSkippedCallback += OnDrillingConditionSkipped;
        }
        else if (firstHoleDrilled) drillingCondition.firstHoleDrilledCallback += OnCallback;
        else if (secondPipeSet) drillingCondition.secondPipeSetCallback += OnCallback;
        else if (secondHoleDrilled) drillingCondition.secondHoleHoleDrilledCallback += OnCallback;
        return false;
    }

    public override float CheckCondition() => triggered ? 1 : 0;

    private void OnCallback() => triggered = true;

    private void OnDrillingConditionSkipped()
    {
        // A skip that comes while this condition isn't active is ignored.
        if (State == KrMissionConditionState.Active) HandleConditionEnd(KrMissionOperation.AbortCondition);
    }

    public override void OnResetCondition() => triggered = false;

    public override void OnRestoreCondition(KrMissionConditionRestoreData data) => triggered = false;

    public override void ShowDescription() =>
        KrUIWindowController.ShowConfirmWindow(DescriptionHeader, GetDescription(), null, KrText.okay.Translate());
}
