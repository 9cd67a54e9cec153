using Kr.Localization;
using Kr.UI;

namespace Kr.Mission;

public abstract partial class KrMissionCondition
{
    /// <summary>What this kind of task is called, and what it says. A mission may have its own words.</summary>
    protected virtual KrText HeaderText => KrText.Undefined;

    protected virtual KrText DescriptionText => KrText.Undefined;

    public virtual string DefaultDescriptionHeader => HeaderText == KrText.Undefined ? "" : HeaderText.Translate();

    public override void GetUsedLocaKeys(Dictionary<string, List<KrText>> map)
    {
        NoteText(map, metaData.useCustomDescription ? metaData.customDescriptionID : DescriptionText);
        NoteText(map, metaData.useCustomHeader ? metaData.customHeaderID : HeaderText);
    }

    /// <summary>Tells the player what is to be done.</summary>
    protected void ShowDescriptionWindow(Action? accept = null) =>
        KrUIWindowController.ShowConfirmWindow(DescriptionHeader, GetDescription(), accept);
}
