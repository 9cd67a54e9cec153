/*
 * Builds a grid of cards from the ways that a derived page lists, three to a row. InitScreen
 * creates frame, cards and empty state texts once; FillScreen later asks each way for its state
 * and writes it into the text of its card. Cards and ways are matched by index alone.
 */
using Kr.Localization;

namespace Kr.UI;

/// <summary>A page of cards, each of which leads to a screen and says how things stand there.</summary>
public abstract class KrUISelectionScreen : KrUIScreen
{
    private const int Columns = 3;
    private const float Gap = 24;
    private const float LowestCard = 300;
    private const float HighestCard = 420;

    private readonly List<Text> states = [];
    private PageFrame frame = null!;

    /// <summary>Where a card leads. The state is asked each time the page opens.</summary>
    protected sealed record Way(ScreenType Screen, string Icon, KrText Name, Func<string> State);

    protected abstract KrText Title { get; }

    /// <summary>
    /// Must give the same ways in the same order on each call, as FillScreen pairs them with the
    /// texts that InitScreen built.
    /// </summary>
    protected abstract IReadOnlyList<Way> Ways { get; }

    public override void InitScreen()
    {
        frame = PageFrame.BesideRooms(this, Title);
        BuildAbove(frame.Kit, ref frame.Place);
        // Rounded up, so that a row that isn't full counts: 7 ways make (7 + 2) / 3 = 3 rows.
        int rows = (Ways.Count + Columns - 1) / Columns;
        // Two rows in a height of 700 get (700 - 24) / 2 = 338 each. At the lower limit, many rows
        // can reach below the place.
        float height = Math.Clamp((frame.Place.Height - (rows - 1) * Gap) / rows, LowestCard, HighestCard);
        Area[] columns = frame.Place.Columns(Columns, Gap);
        for (int i = 0; i < Ways.Count; i++)
        {
            float y = frame.Place.Y + i / Columns * (height + Gap);
            BuildCard(frame.Kit, columns[i % Columns] with { Y = y, Height = height }, Ways[i]);
        }
    }

    /// <summary>A page may show something over its cards.</summary>
    protected virtual void BuildAbove(Kit kit, ref Area place) { }

    private void BuildCard(Kit kit, Area card, Way way)
    {
        Image plate = kit.Plate(card, Palette.Ground, name: way.Screen.ToString());
        KrUIButton button = kit.Pressable<KrUIButton>(plate, () => LeadTo(way.Screen));
        // Only the first card becomes the start, unless one was set before, for instance in
        // BuildAbove.
        if (!NavigationStartElement) NavigationStartElement = button;
        Kit inside = kit.In(plate, card);
        Area place = card.Inset(28, 28);
        Area icon = place.CutTop(112, 12);
        inside.Icon(way.Icon, icon.X + 52, icon.MiddleY, 104, Palette.Yellow);
        inside.Label(place.CutTop(46, 4), way.Name, Lettering.Heading, Palette.Text);
        states.Add(inside.Paragraph(place, "", Lettering.Body, Palette.SoftText));
    }

    public override void FillScreen()
    {
        frame.ShowKeys(("A", KrText.UILegend_Confirm));
        for (int i = 0; i < states.Count; i++) states[i].Content = Ways[i].State();
    }
}
