/*
 * Makes one speech bubble in the dialogue's list and fills it anew for each line. Build creates
 * row, bubble and text once; Setup then gives text, colour and side and shows the row, so a pooled
 * row keeps nothing of its last line.
 */
using Kr.Localization;

namespace Kr.UI;

/// <summary>One line of a talk, on the side of whoever speaks.</summary>
public sealed class KrUIDialogueWindowItem : UiComponent
{
    private const float Indent = 80;

    private KrUIText labelText = null!;
    private Image bubble = null!;
    private HorizontalLayout row = null!;

    public static KrUIDialogueWindowItem Build(ScrollView list)
    {
        HorizontalLayout row = list.Content!.Object.AddChild<HorizontalLayout>("Line");
        Image bubble = row.Object.AddChild<Image>("Bubble");
        bubble.Corner = Kit.Corner;
        bubble.Object.Add<HorizontalLayout>(l => l.Padding = new Padding(20, 20, 12, 12));
        KrUIText text = bubble.Object.AddChild<KrUIText>("Text");
        Lettering.Body.ApplyTo(text);
        text.BoldColors = true;
        text.IsBalanced = true;
        text.IsPointerTarget = false;
        bubble.IsPointerTarget = false;
        // Taken once from the list's size at building: a list 880 wide gives a bubble of 780.
        float width = list.UiRect.Size.X - 20 - Indent;
        bubble.Object.Add<LayoutElement>(e => e.SetWidth(width));
        return row.Object.Add<KrUIDialogueWindowItem>(i =>
        {
            i.labelText = text;
            i.bubble = bubble;
            i.row = row;
        });
    }

    public void Setup(KrUIDialogueWindow.KrUIDialogueWindowDataItem data)
    {
        labelText.Content = data.preTranslated ? data.text : KrTextManager.GetTranslation(data.translationID);
        bubble.Color = data.left ? Palette.Raised : Palette.Control;
        // The left speaker's bubble keeps 80 free on its right, the other one on its left, which
        // sets them off from each other.
        row.Padding = data.left ? new Padding(0, (int)Indent, 0, 0) : new Padding((int)Indent, 0, 0, 0);
        SetActive(true);
    }

    public void SetActive(bool active) => Object.SetActive(active);
}
