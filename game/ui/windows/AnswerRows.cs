using Choice = Kr.UI.KrUIConfirmWindow.KrUIConfirmWindowData.Choice;

namespace Kr.UI;

/// <summary>Answers to a question that stand in rows above the buttons of its sheet.</summary>
internal sealed class AnswerRows(KrUIWindowSheet sheet)
{
    /// <summary>A row has room for its name and two small lines.</summary>
    private const float Width = KrUIWindowSheet.Width - 2 * KrUIWindowSheet.Margin, Height = 136, Gap = 16;

    private readonly List<KrUIButton> buttons = [];

    /// <summary>Comes before the sheet is filled, whose buttons then lead up to the last row.</summary>
    public void Fill(Choice[] choices, Action<Action?> answer)
    {
        foreach (KrUIButton old in buttons) old.Object.Parent!.DestroyNow();
        buttons.Clear();
        foreach (Choice choice in choices) buttons.Add(Build(choice, () => answer(choice.Action)));
        sheet.Above = buttons.Count > 0 ? buttons[^1] : null;
    }

    /// <summary>Lets keys walk through the rows and on to a button below them.</summary>
    public void LeadTo(Selectable below)
    {
        for (int i = 0; i < buttons.Count; i++)
        {
            buttons[i].Navigation = new(NavigationMode.Explicit)
            {
                Up = i > 0 ? buttons[i - 1] : null,
                Down = i + 1 < buttons.Count ? buttons[i + 1] : below,
            };
        }
    }

    private KrUIButton Build(Choice choice, Action clicked)
    {
        SceneObject row = sheet.Extras.AddChild("Answer");
        row.Add<LayoutElement>(static e => e.SetHeight(Gap + Height));
        Kit kit = new(row, new(0, 0, Width, Gap + Height));
        Area place = new(0, Gap, Width, Height), words = place.Inset(24, 14);
        Image plate = kit.Plate(place, Palette.Control, name: choice.Text);
        Kit inside = kit.In(plate, place);
        inside.Label(words.CutTop(40), choice.Text, Lettering.Strong, Palette.Text);
        inside.Paragraph(words, choice.Details, Lettering.Small, Palette.SoftText);
        KrUIButton button = plate.Object.Add<KrUIButton>();
        button.onClick += clicked;
        ControlLook.On(button, plate, Kit.TonesOf(Rank.Other), shrinks: false);
        return button;
    }
}
