namespace Kr.UI;

/// <summary>One of several options, with arrows to the one before and the next.</summary>
public sealed partial class KrUISelectionControl : KrBehaviour
{
    /// <param name="title">Its first word is set in bold.</param>
    /// <param name="onValueSelected">Told the index that the player has chosen.</param>
    public sealed class SelectionData(string title, Action<int> onValueSelected, string[] selectionTexts, int selectedIndex)
    {
        public readonly string title = title;
        public readonly Action<int> onValueSelected = onValueSelected;
        public readonly string[] selectionTexts = selectionTexts;
        public int selectedIndex = selectedIndex < selectionTexts.Length ? selectedIndex : 0;

        public int numOfOptions => selectionTexts.Length;
    }

    public KrUIText titleBold = null!, titleLight = null!, labelSelection = null!;
    public KrUIButton buttonPrevious = null!, buttonNext = null!;

    private SelectionData data = null!;

    public int SelectedIndex => data.selectedIndex;

    public override void Init()
    {
        buttonPrevious.onClick += OnPrevious;
        buttonNext.onClick += OnNext;
    }

    public void SetData(SelectionData data)
    {
        this.data = data;
        KrUIStartMenu.SetFormattedTitle(data.title, titleBold, titleLight);
        Show();
    }

    public void OnPrevious() => Choose(data.selectedIndex == 0 ? data.numOfOptions - 1 : data.selectedIndex - 1);

    public void OnNext() => Choose((data.selectedIndex + 1) % data.numOfOptions);

    private void Choose(int index)
    {
        data.selectedIndex = index;
        data.onValueSelected(index);
        Show();
    }

    private void Show()
    {
        labelSelection.Content = data.selectionTexts[data.selectedIndex];
        buttonPrevious.SetEnabled(data.selectedIndex > 0);
        buttonNext.SetEnabled(data.selectedIndex < data.numOfOptions - 1);
    }
}
