using Kr.UI;

namespace Kr.Mission;

/// <summary>Only the makers of the game can fulfil it.</summary>
public sealed class KrConditionDebug : KrMissionCondition
{
    public override float CheckCondition() => 0;

    public override void ShowDescription() => KrUIWindowController.ShowConfirmWindow(DescriptionHeader, GetDescription(), null);

    public override string GetSpecificDescription() => "This is a Debug Condition. It can only be fulfilled over the debug mission menu.";
}
