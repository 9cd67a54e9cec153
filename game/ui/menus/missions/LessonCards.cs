/*
 * Shows lessons as a scrolling grid of picture cards with a name, a line of machines and a status
 * badge. Show takes the lessons, adds rows of cards until there are enough, fills the cards in
 * order and hides the rest. Cards are kept and reused between calls, so a press looks up the
 * card's lesson at that moment. MissionFacts decides whether a lesson is on offer, which sets both
 * how a card looks and where its press leads.
 */
using Kr.Localization;
using Kr.MachineSystem;
using Kr.Mission;
using Kr.Persistence;

namespace Kr.UI;

/// <summary>
/// All lessons at a glance: what each is called, and which machines it explains. A press leads to its page, or to the dealer who has a
/// machine for it.
/// </summary>
internal sealed class LessonCards
{
    private const int Columns = 4, RowsInSight = 3;
    private const float Gap = 20, TextHeight = 82, Margin = 18;

    /// <summary>How much is seen of the picture of a lesson that can't be taken yet.</summary>
    private const float Dimmed = 0.35f;

    /// <summary>
    /// Grows by whole rows and never shrinks; a card's index is also its lesson's index in the last
    /// list shown.
    /// </summary>
    private readonly List<Card> cards = [];
    private readonly SceneObject frame;
    private readonly ScrollView list;
    private readonly float height;

    private sealed record Card(KrUICardButton Button, Image Picture, Image Fallback, KrUIStatusIcon Badge, Text Name, Text Machines)
    {
        /// <summary>
        /// Null while the card is hidden. Show sets it anew each time.
        /// </summary>
        public KrMissionMetaData? Lesson { get; set; }
    }

    public LessonCards(Kit page, Area place)
    {
        Area wide = new(place.X - Kit.ListMargin, place.Y - Kit.ListMargin, place.Width + 2 * Kit.ListMargin,
            place.Height + 2 * Kit.ListMargin);
        Kit kit = page.Group(wide, "Lessons");
        frame = kit.Parent;
        list = kit.List(wide, Gap);
        // Takes the gaps between the visible rows off first: a place 640 high gives (640 - 2 * 20)
        // / 3 = 200 for each row.
        height = (place.Height - (RowsInSight - 1) * Gap) / RowsInSight;
    }

    /// <summary>The card with which keys and gamepad begin.</summary>
    public KrUICardButton? First => frame.ActiveSelf ? cards[0].Button : null;

    /// <summary>The lesson that keys or a gamepad have selected.</summary>
    public KrMissionMetaData? Selected =>
        EventSystem.Current ? cards.Find(static card => EventSystem.Current!.Selected == card.Button.Object)?.Lesson : null;

    /// <summary>Nothing is seen without lessons.</summary>
    public void Show(IReadOnlyList<KrMissionMetaData> lessons)
    {
        frame.SetActive(lessons.Count > 0);
        while (cards.Count < lessons.Count) AddRow();
        for (int i = 0; i < cards.Count; i++)
        {
            cards[i].Lesson = i < lessons.Count ? lessons[i] : null;
            cards[i].Button.Object.SetActive(i < lessons.Count);
            // The first card of a row decides for the whole row. With 5 lessons there are 8 cards:
            // card 4 is in use, so the second row stays; with 4 lessons it goes, and leaves no
            // empty space in the list.
            if (i % Columns == 0) cards[i].Button.Object.Parent!.SetActive(i < lessons.Count);
            if (i < lessons.Count) Fill(cards[i], lessons[i]);
        }
    }

    private void AddRow()
    {
        Kit row = Kit.Row(list, height, "Lessons");
        foreach (Area place in row.Area.Columns(Columns, Gap)) cards.Add(Build(row, place));
    }

    private static Card Build(Kit row, Area place)
    {
        Image plate = row.Plate(place, Palette.Ground, name: "Lesson");
        Kit kit = row.In(plate, place);
        Area below = place;
        // What is left in below after this cut is the strip of TextHeight for the words, so the
        // cut has to come before words is taken from it.
        Area top = below.CutTop(place.Height - TextHeight);
        Image fallback = kit.Icon("x50_Icons_TutorialCourse", top.MiddleX, top.MiddleY, 72, Palette.Edge);
        Image picture = kit.Picture(null, top, Kit.Corner);
        picture.IsPointerTarget = false;
        kit.Fade(top.Below(top.MiddleY), Palette.Ground.WithAlpha(0), Palette.Ground);
        KrUIStatusIcon badge = KrUIStatusIcon.Build(kit, place.X + 10, place.Y + 8);
        Area words = below.Inset(Margin, 0);
        Text name = kit.Label(words.CutTop(40), "", Lettering.Strong, Palette.Text);
        Text machines = kit.Label(words.CutTop(34), "", Lettering.Small, Palette.SoftText);
        // Declared ahead because the button's action needs the card and the card needs the button.
        // The action reads it only when pressed, after it is set.
        Card? card = null;
        KrUICardButton button = kit.Pressable<KrUICardButton>(plate, () => Open(card!.Lesson!));
        card = new(button, picture, fallback, badge, name, machines);
        return card;
    }

    private static void Open(KrMissionMetaData lesson)
    {
        if (MissionFacts.IsOffered(lesson)) KrUIManager.ShowMissionDetailsScreen(lesson);
        else MissionFacts.AskToTry(lesson);
    }

    private static void Fill(Card card, KrMissionMetaData lesson)
    {
        Sprite? found = MissionPictures.Find(lesson);
        card.Picture.Sprite = found;
        card.Fallback.Object.SetActive(found is null);
        card.Name.Content = MissionFacts.NameOf(lesson);
        card.Machines.Content = Describe(lesson, card.Machines.UiRect.Width);
        bool isLater = !MissionFacts.IsOffered(lesson);
        // Without a picture the image is made fully transparent, so that the fallback icon built
        // before it shows.
        card.Picture.Color = Color.White.WithAlpha(found is null ? 0 : isLater ? Dimmed : 1);
        // A missing machine outranks the other states: even a lesson already played gets this
        // badge while it isn't on offer.
        if (isLater) card.Badge.SetStatus(KrText.lessons_needsMachine.Translate(), Palette.SoftText);
        else if (lesson.WasPlayed) card.Badge.SetStatus(KrText.missions_played.Translate(), Palette.Lime);
        else if (!KrProfileManager.ActiveProfile.Data.PlayerStats.MissionIsSeen(lesson.missionID))
            card.Badge.SetStatus(KrText.missions_new.Translate(), Palette.Yellow);
        else card.Badge.SetActive(false);
    }

    /// <summary>The kinds of machines, or what its steps are called if it is about none: as many as there is room for.</summary>
    private static string Describe(KrMissionMetaData lesson, float room)
    {
        IEnumerable<KrMachine.MachineID> machines = lesson.tutorialMachines.Count > 0 ? lesson.tutorialMachines
            : lesson.tutorialMachine == KrMachine.MachineID.Undefined ? [] : [lesson.tutorialMachine];
        // Machines of the same kind are named once.
        string[] words = [.. machines.Select(static machine => KrMachineManager.Instance.GetMachineData(machine).KindName).Distinct()];
        if (words.Length == 0) words = [.. lesson.submissions.Select(static step => step.Header)];
        string text = words.Length > 0 ? words[0] : "";
        // The first word stands even if it is too wide. A later one that doesn't fit is passed
        // over, not the end of the search, so a shorter one after it may still get in.
        foreach (string word in words.Skip(1))
            if (Lettering.Small.Measure($"{text} · {word}") <= room) text += $" · {word}";
        return text;
    }
}
