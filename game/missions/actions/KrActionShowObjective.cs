/*
 * Has the parent condition show its description, or only do the action that goes with it, as
 * showText decides, and ends without waiting. With no parent condition it does nothing, and
 * InfoText is empty.
 */
using System.Collections;

namespace Kr.Mission;

/// <summary>Tells the player what the condition asks for, or only shows where.</summary>
public sealed class KrActionShowObjective : KrMissionAction
{
    public bool showText = true;

    public override string InfoText => ParentCondition ? ParentCondition.metaData.GetDescription() : "";

    public override bool ShowLanguageDropdown => true;

    public override bool ExecuteOnSkipOverride => false;

    public override IEnumerator DoAction()
    {
        if (!ParentCondition) yield break;
        if (showText) ParentCondition.ShowDescription();
        else ParentCondition.DoDescriptionAction();
    }

    protected override bool RunsAgainAfterLoading => IsParentActive;
}
