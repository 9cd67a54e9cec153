namespace Kr.UI;

/// <summary>A short list to choose from while driving: machines, places or views.</summary>
public partial class KrUIQuickSelection : KrBehaviour
{
    public enum QuickSelectionType { None = 0, Machine = 1, Location = 2, Camera = 3 }

    public QuickSelectionType SelectionType { get; private set; }

    public bool IsOpen => SelectionType != QuickSelectionType.None;

    public void CloseSelection() => SelectionType = QuickSelectionType.None;
}
