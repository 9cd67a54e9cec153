using System.Collections;

namespace Kr.Mission;

/// <summary>Tells the player what the condition asks for, or only shows where.</summary>
public sealed class KrActionShowObjective : KrMissionAction
{
    public bool showText = true;

    public override string InfoText => ParentCondition is { } condition ? condition.metaData.GetDescription() : "";

    public override bool ShowLanguageDropdown => true;

    public override bool ExecuteOnSkipOverride => false;

    public override bool ExecuteOnFulfilledOnInitBehaviourOverride => false;

    public override IEnumerator DoAction()
    {
        if (ParentCondition is not { } condition) yield break;
        if (showText) condition.ShowDescription();
        else condition.DoDescriptionAction();
    }

    public override IEnumerator OnRestore()
    {
        if (ParentCondition is { State: KrMissionConditionState.Active }) yield return DoAction();
    }
}
