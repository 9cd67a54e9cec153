/*
 * Lists missions by kind, under tabs, for six screen types that share this class. The array lists
 * holds the tabs, and chosen is the index of the one in front; ShowList runs its query into shown
 * and passes the result to the recycling scroller or, for lessons, to LessonCards. OnUpdate
 * follows the countdown and lists anew when it jumps up. Leaving a list or the page marks what was
 * shown as seen.
 */
using Kr.Localization;
using Kr.Mission;
using Kr.Persistence;
using Kr.UI;
using static Kr.UI.KrUIScreen;

[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenMissions>(ScreenType.MissionSelection, above: ScreenType.CompanySelection)]
[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenMissions>(ScreenType.MissionOverview, above: ScreenType.MissionSelection)]
[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenMissions>(ScreenType.ContractOverview, above: ScreenType.MissionSelection)]
[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenMissions>(ScreenType.TutorialOverview, above: ScreenType.MissionSelection)]
[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenMissions>(ScreenType.SpecialContractOverview, above: ScreenType.MissionSelection)]
[assembly: MenuScreen<KrUICompanyMenu, KrUICompanyScreenMissions>(ScreenType.ReplayMissionOverview, above: ScreenType.MissionSelection)]

namespace Kr.UI;

/// <summary>The missions that can be played now. Each kind has a tab, and a screen number with which others open it.</summary>
public sealed class KrUICompanyScreenMissions : KrUICardsScreen<KrMissionMetaData>, IPagedScreen, IScreenAction
{
    /// <summary>
    /// The position here is the number of the tab, and BeginAnew goes back to the first. The
    /// queries run when a list is shown, not when this is set up, so they see the offers of that
    /// moment. In the sorting, false comes before true: lessons not yet played stand before played
    /// ones, and the later lessons are appended after both.
    /// </summary>
    private static readonly (ScreenType Screen, KrText Name, Func<IEnumerable<KrMissionMetaData>> List)[] lists =
    [
        (ScreenType.MissionOverview, KrText.missions_all, static () => NextFirst(Offers)),
        (ScreenType.ContractOverview, KrText.missions_contracts, static () => Offers.Where(static offer => IsContract(offer.missionType))),
        (ScreenType.SpecialContractOverview, KrText.missions_special,
            static () => NextFirst(Offers.Where(static offer => offer.missionType == KrMissionType.Special))),
        (ScreenType.TutorialOverview, KrText.missions_lessons,
            static () => Offers.Where(static offer => offer.missionType == KrMissionType.Tutorial)
                .OrderBy(static lesson => lesson.WasPlayed).ThenByDescending(MissionFacts.IsForDrivenMachine)
                .Concat(MissionFacts.FindLaterLessons())),
        (ScreenType.ReplayMissionOverview, KrText.missions_replay,
            static () => KrMissionManager.Instance.allMissionMetaDatas.Where(static mission => mission.IsReplayableCampaignMission)),
    ];

    /// <summary>
    /// What the chosen list holds, lessons too. The scroller draws from items, which stays empty
    /// for lessons, so MarkAsSeen has to go by this one.
    /// </summary>
    private readonly List<KrMissionMetaData> shown = [];
    private LessonCards lessons = null!;
    private PageFrame frame = null!;
    private Tabs tabs = null!;
    private SceneObject nothing = null!;
    private float cardHeight;
    private int chosen;
    private int secondsShown;

    /// <summary>Where the row stood when the page was left.</summary>
    private float leftAt;

    /// <summary>The running mission has a page of its own.</summary>
    private static IEnumerable<KrMissionMetaData> Offers =>
        MissionFacts.WithoutSiblings(KrMissionManager.Instance.missionMetaData.Where(static offer =>
            !KrMissionManager.IsMissionActive || offer.missionID != KrMissionManager.CurrentMission!.metaData.missionID));

    /// <summary>The career goes on with the first of them, and jobs come before lessons.</summary>
    private static IEnumerable<KrMissionMetaData> NextFirst(IEnumerable<KrMissionMetaData> offers) => offers
        .OrderBy(static offer => offer.WasPlayed)
        .ThenByDescending(static offer => offer.missionType == KrMissionType.Special)
        .ThenBy(static offer => offer.IsLesson)
        .ThenBy(static offer => offer.neededPlayerLevel > KrProfileManager.ActiveProfile.PlayerLevel)
        .ThenBy(KrMissionGenerator.BeginsLikeTheLast)
        .ThenBy(static offer => offer.neededPlayerLevel);

    /// <summary>
    /// Whole seconds, so that OnUpdate does not write the label at each call: 12.6 and 13.4 both
    /// give 13.
    /// </summary>
    private static int SecondsLeft => (int)MathF.Round(KrMissionGenerator.NextGenerationIn);

    protected override float CellWidth => KrUICardMission.Width;

    private static bool IsContract(KrMissionType type) => type is not (KrMissionType.Special or KrMissionType.Tutorial);

    public override void InitScreen()
    {
        frame = PageFrame.BesideRooms(this, KrText.company_missions);
        Area row = frame.Place.CutTop(56, 36);
        tabs = frame.Kit.Tabs(row, 0);
        tabs.Changed.Add(ChangeList);
        Area place = frame.Place;
        // MakeCard reads this height, so it has to be set before a card is built or made ahead.
        cardHeight = place.Height;
        nothing = frame.Kit.EmptyNote(place, "x50_Icons_Contracts", KrText.missions_nothing).Parent;
        // The scroller reaches past the place by FocusRoom on all four sides, while the cards keep
        // the height of the place. With a FocusRoom of 10, a width of 1000 would become 1020.
        BuildCards(
            frame.Kit, new(place.X - FocusRoom, place.Y - FocusRoom, place.Width + 2 * FocusRoom, place.Height + 2 * FocusRoom));
        lessons = new LessonCards(frame.Kit, place);
        // Done for the general page alone, and under the same name that GetCellView asks for, so
        // that it can take these cards.
        if (screenType == ScreenType.MissionSelection) Scroller.MakeAhead("mission", CardsAhead, MakeCard);
    }

    public override void FillScreen()
    {
        tabs.SetNames([.. from list in lists select list.Name.Translate()], chosen);
        ShowTimeLeft();
        ShowList();
    }

    private void ShowTimeLeft()
    {
        secondsShown = SecondsLeft;
        menu.labelHeaderInfo!.Content = KrText.missions_next.Translate(KrMissionGenerator.NextGenerationFormated);
    }

    /// <summary>The time waits for whoever reads. Other offers may come for another reason, and begin it anew.</summary>
    public override void OnUpdate()
    {
        // The old value is kept because ShowTimeLeft overwrites it. From 5 to 4 just the label
        // changes; from 0 to 600 the countdown has begun anew, and the list is read again.
        int before = secondsShown;
        if (SecondsLeft == before) return;
        ShowTimeLeft();
        if (secondsShown > before) ShowList();
    }

    /// <summary>Opened by its number, a list is in front; the general page keeps the one that the player has chosen.</summary>
    public override void OpenScreen()
    {
        // MissionSelection has no entry in lists, so FindIndex gives -1 and chosen stays as it
        // was.
        int own = Array.FindIndex(lists, list => list.Screen == screenType);
        if (own >= 0) chosen = own;
        base.OpenScreen();
        // Set after the base has opened the page, because ShowList reloads the scroller.
        Scroller.ScrollPosition = leftAt;
        RegisterForUpdate(KrUIManager.Instance);
    }

    public override void CloseScreen()
    {
        UnregisterFromUpdate();
        MarkAsSeen();
        leftAt = Scroller.ScrollPosition;
        base.CloseScreen();
    }

    internal override void BeginAnew()
    {
        base.BeginAnew();
        leftAt = 0;
        chosen = 0; // the last list, through which the shoulder buttons lead out, is often empty
    }

    /// <summary>What the player has seen is not new any more.</summary>
    private void MarkAsSeen()
    {
        KrProfile.PlayerStats stats = KrProfileManager.ActiveProfile.Data.PlayerStats;
        // Lessons that are listed but not yet offered are left out, so they can still count as new
        // later. The menu counts after the marks are set, or its number would lag behind.
        foreach (KrMissionMetaData mission in shown.Where(MissionFacts.IsOffered)) stats.AddSeenMission(mission.missionID);
        if (menu is KrUICompanyMenu company) company.CountNewMissions();
    }

    public bool TurnPage(int by) => tabs.Step(by);

    private void ChangeList(int index)
    {
        // Comes first: it marks what shown holds, and ShowList then puts the next list there.
        MarkAsSeen();
        chosen = index;
        ShowList();
    }

    private void ShowList()
    {
        bool areLessons = lists[chosen].Screen == ScreenType.TutorialOverview;
        shown.Clear();
        shown.AddRange(lists[chosen].List());
        items.Clear();
        if (!areLessons) items.AddRange(shown);
        bool isEmpty = shown.Count == 0;
        nothing.SetActive(isEmpty);
        bool isCareer = lists[chosen].Screen == ScreenType.SpecialContractOverview;
        nothing.GetInChildren<KrUIText>(includeInactive: true)!
            .SetLocaKey(isCareer ? KrText.missions_careerLater : KrText.missions_nothing);
        if (isEmpty) frame.ShowKeys(("A", KrText.UILegend_Confirm));
        else frame.ShowKeys(("A", KrText.missions_details), ("RT", KrText.missions_accept));
        Scroller.ReloadData();
        // Both views are refreshed whichever is in use, and the other gets an empty list, or its
        // old cards would stay beside the new.
        lessons.Show(areLessons ? shown : []);
        // Needs the reload before it, since it looks at the cells in view. For lessons the
        // scroller has none, and the first lesson is taken; if the whole list is empty, the next
        // line falls back to the tab.
        NavigationStartElement = Scroller.ActiveCellViews is [KrUICardMission first, ..] ? first.Button : lessons.First;
        if (isEmpty) NavigationStartElement = tabs.ChosenButton;
        if (NeedsSelection && NavigationStartElement) NavigationStartElement.Select();
    }

    public override KrUIRecyclingScrollerCellView GetCellView(KrUIRecyclingScroller scroller, int dataIndex, int cellIndex)
    {
        KrUICardMission card = scroller.GetCellView("mission", MakeCard);
        card.SetItem(items[dataIndex]);
        return card;
    }

    private KrUICardMission MakeCard(SceneObject parent)
    {
        KrUICardMission card = KrUICardMission.Build(parent, cardHeight);
        // Set once per card: the card passes its present mission along, so reuse needs no new
        // handlers.
        card.Accepting = MissionFacts.AskToStart;
        card.Reading = KrUIManager.ShowMissionDetailsScreen;
        return card;
    }

    /// <summary>Y accepts the selected mission.</summary>
    public void Act()
    {
        // A selected card goes before a selected lesson. A lesson that is shown but not yet
        // offered leads to AskToTry, any other mission to AskToStart, and with nothing selected
        // nothing happens.
        KrMissionMetaData? mission = SelectedCard is { } card ? card.Item : lessons.Selected;
        if (mission is { IsLesson: true } && !MissionFacts.IsOffered(mission)) MissionFacts.AskToTry(mission);
        else if (mission is not null) MissionFacts.AskToStart(mission);
    }
}
