/*
 * Runs a talk line by line up to its confirmation. OpenWindow resets the state, starts loading the
 * pictures and shows the first line; clicks and keys then lead to ShowNextItem until IsOver, after
 * which okay or a key leads to OnConfirm. Closing plays the fade and only then lets Leave return
 * the rows to the pool, release the sprites and deactivate the window. Build must have made the
 * controls before InitWindow hooks up the clicks.
 */
using System.Collections;
using Kr.Localization;
using Kr.Mission;
using Kr.Persistence;
using Kr.VisualFx;

namespace Kr.UI;

/// <summary>A talk between somebody on the left and the player's character on the right. The lines appear one after the other.</summary>
public sealed class KrUIDialogueWindow : KrUIWindow<KrUIDialogueWindow.KrUIDialogueWindowData>
{
    public sealed class KrUIDialogueWindowData(string header, KrUIDialogueWindowDataItem[] dataItems, Action? actionConfirm)
        : KrUIWindowData
    {
        public string header = header;
        public KrUIDialogueWindowDataItem[] dataItems = dataItems;
        public Action? actionConfirm = actionConfirm;
    }

    /// <summary>One line: a text as it stands, or the id of one.</summary>
    public record struct KrUIDialogueWindowDataItem(bool preTranslated, bool left, string text, string translationID)
    {
        /// <summary>The text is not the one that belongs to the mission's object by its name.</summary>
        public bool useCustomID;
    }

    private const string LeftSpeaker = "UI/Characters/512x512_NPC01", AdvanceKeys = "A / B";

    /// <summary>Seconds in which B was still meant to skip the film before the talk.</summary>
    private const float MeantForFilm = 1.5f;

    public KrUIText labelHeader01 = null!;
    public KrUIButton buttonNextItem = null!, buttonConfirm = null!;

    /// <summary>The lines themselves: a click on them goes on, too.</summary>
    public KrUIButton buttonList = null!;
    public ScrollView scrollView = null!;

    /// <summary>
    /// A row is in one of these two stacks: ShowNextItem moves it to the active ones, ClearItems
    /// back to the pool. Rows are reused from talk to talk, not destroyed.
    /// </summary>
    private readonly Stack<KrUIDialogueWindowItem> itemPool = [], activeItems = [];
    private KrUIDialogueWindowDataItem[] lines = [];
    /// <summary>
    /// Number of the next line to show, so also the count of those already shown.
    /// </summary>
    private int dialogueIndex;
    private double openedAt;

    private const float HeadSize = 400;

    private static readonly Area plate = new(96, 568, 1728, 424);

    public Image spriteLeftSpeaker = null!, spriteRightSpeaker = null!, textureBackground = null!;

    private readonly List<AssetLoad<Sprite>> loaded = [];

    /// <summary>Somebody has wanted to talk for as long as a player at work may take to let go.</summary>
    internal bool HasWaited
    {
        get
        {
            const float Patience = 3; // seconds
            // Looks at the front of the queue alone, and an empty queue never matches. With an
            // entry queued at 10.0 this turns true after 13.0, provided the window is shut and no
            // blocking state is set.
            return !IsOpen && (KrAdministration.CurrentState & queueBlockStates) == 0
                && dataQueue is [{ queuedAt: var since }, ..] && Clock.UnscaledNow > since + Patience;
        }
    }

    /// <summary>
    /// With three lines this holds once the third is on screen, as the index is then 3;
    /// ShowNextItem shows nothing from there on.
    /// </summary>
    private bool IsOver => dialogueIndex >= lines.Length;

    public override void InitWindow()
    {
        buttonConfirm.onClick += OnConfirm;
        buttonNextItem.onClick += ShowNextItem;
        buttonList.onClick += ShowNextItem;
        base.InitWindow();
    }

    protected override void OpenWindow(KrUIDialogueWindowData data)
    {
        ClearItems();
        lines = data.dataItems; // not all of the record: its action would keep the mission in memory
        dialogueIndex = 0;
        openedAt = Clock.UnscaledNow;
        actionOnDeactivate = data.actionConfirm;
        labelHeader01.Content = data.header;
        ShowPictures(FindBackground(),
            KrProfileManager.ActiveSlot == KrProfileSlot.Undefined
                ? ""
                : KrProfileManager.ActiveProfile.GetCurrentCharacterIconResourcePath(true));
        ShowNextItem();
        aniControl.StartAnimation(KrUIAnimation.State.Default, instant: false);
    }

    private void ShowNextItem()
    {
        if (IsOver) return;
        if (!itemPool.TryPop(out KrUIDialogueWindowItem? line)) line = KrUIDialogueWindowItem.Build(scrollView);
        // The order on screen follows the talk, whatever row the pool hands out.
        line.Transform.SetAsLast();
        // The index moves on here, so IsOver below already tells whether another line follows. In
        // a talk of two, the first call leaves Continue and the second okay.
        line.Setup(lines[dialogueIndex++]);
        activeItems.Push(line);
        StartRoutine(ScrollToEnd());
        buttonConfirm.SetActive(IsOver);
        buttonNextItem.SetActive(!IsOver);
        (IsOver ? buttonConfirm : buttonNextItem).Select();
    }

    public override void OnBackButton(KrInputManager.ButtonState state)
    {
        // Acts on release alone, so holding the key down doesn't run through the talk.
        if (state != KrInputManager.ButtonState.Up) return;
        if (IsOver) OnConfirm(); else ShowNextItem();
    }

    public override void OnControllerBackButton(KrInputManager.ButtonState state)
    {
        // Only the controller's B has to wait; a direct call of OnBackButton goes on at once.
        if (Clock.UnscaledNow - openedAt > MeantForFilm) OnBackButton(state);
    }

    /// <summary>A usually presses the selected button; this is for when a mouse click has left none selected.</summary>
    public override void OnControllerConfirmButton(KrInputManager.ButtonState state)
    {
        // With a button selected nothing happens here, since one press would otherwise count
        // twice.
        if (EventSystem.Current && EventSystem.Current.Selected == null) OnBackButton(state);
    }

    private void OnConfirm() => Close(requeue: false);

    protected override void CloseWindow() => aniControl.StartAnimation(KrUIAnimation.State.Disabled, Leave, instant: false);

    private void Leave()
    {
        // Runs when the fade has ended; sooner, lines and pictures would vanish from a window
        // still in view.
        ClearItems();
        ClearPictures();
        DeactivateWindow();
    }

    private void ClearItems()
    {
        while (activeItems.TryPop(out KrUIDialogueWindowItem? line))
        {
            line.SetActive(false);
            itemPool.Push(line);
        }
    }

    internal override void Build()
    {
        AddContent();
        textureBackground = groupContent.AddChild<Image>("Place");
        textureBackground.UiRect.Stretch();
        textureBackground.CoversArea = true;
        textureBackground.Object.SetActive(false);
        Kit page = Kit.On(groupContent);
        page.Shadow(plate, 24);
        Kit card = page.Card(plate, "Talk");
        spriteLeftSpeaker = Head(page, plate.X + 8);
        spriteRightSpeaker = Head(page, plate.Right - HeadSize - 8);
        spriteRightSpeaker.UiRect.LocalScale = new(-1, 1, 1); // turned to the other one
        // Heads take 400 at either end and 24 more keep the text off them, which leaves 880 of
        // 1728 in the middle. CutTop and CutBottom shrink this area, so the list must come after
        // both.
        Area inside = plate.Inset(HeadSize + 24, 28);
        labelHeader01 = card.Label<KrUIText>(inside.CutTop(48, 8), "", Lettering.Heading, Palette.Yellow);
        Area foot = inside.CutBottom(Kit.ButtonHeight, 12);
        scrollView = card.List(inside);
        // The list takes clicks but no focus, so the stick can't leave the talk's button for it.
        buttonList = scrollView.Object.Add<KrUIButton>(static list => list.Navigation = Navigation.None);
        Area button = foot.CutRight(320);
        buttonNextItem = card.Button(button, KrText.Continue, key: AdvanceKeys);
        buttonConfirm = card.Button(button, KrText.okay, rank: Rank.Main, key: AdvanceKeys);
        // Explicit with no neighbours named: the stick has nowhere to go from either button.
        buttonNextItem.Navigation = buttonConfirm.Navigation = new(NavigationMode.Explicit);
        FadeContent(Motion.Window);
        aniControl.soundDefault = KrUISoundId.SLIDE_IN_SMALL;
        aniControl.soundDisabled = KrUISoundId.SLIDE_OUT_SMALL;
    }

    private static Image Head(Kit page, float x)
    {
        Image head = page.Picture(null, new(x, plate.Bottom - HeadSize, HeadSize, HeadSize));
        head.PreservesAspect = true;
        head.CoversArea = false;
        head.IsPointerTarget = false;
        head.Object.SetActive(false);
        return head;
    }

    /// <summary>Once the new line has got its place.</summary>
    private IEnumerator ScrollToEnd()
    {
        yield return null;
        yield return null;
        scrollView.VerticalPosition = 0;
    }

    // The place and the two heads are loaded only while somebody talks.

    private static string FindBackground()
    {
        // A missing effects system counts as day, and no current mission as an ordinary one.
        bool isDay = !KrVisualFxSystem.Instance || KrVisualFxSystem.Instance.IsDayOrNight == KrVisualFxSystem.DayOrNight.Day;
        KrMission? mission = KrMissionManager.CurrentMission;
        bool isTutorial = mission && mission.metaData.missionType == KrMissionType.Tutorial;
        return (isTutorial, isDay) switch
        {
            (true, true) => KrUIHelper.PATH_TUTORIAL_DIALOGUE_BACKGROUND_DAY,
            (true, false) => KrUIHelper.PATH_TUTORIAL_DIALOGUE_BACKGROUND_NIGHT,
            (false, true) => KrUIHelper.PATH_MISSION_DIALOGUE_BACKGROUND_DAY,
            _ => KrUIHelper.PATH_MISSION_DIALOGUE_BACKGROUND_NIGHT,
        };
    }

    private void ShowPictures(string background, string rightSpeaker)
    {
        // The three loads don't wait for one another; each picture appears when its own is ready.
        StartRoutine(Load(textureBackground, background));
        StartRoutine(Load(spriteLeftSpeaker, LeftSpeaker));
        StartRoutine(Load(spriteRightSpeaker, rightSpeaker));
    }

    private IEnumerator Load(Image image, string path)
    {
        if (!Resources.Exists<Sprite>(path)) yield break;
        AssetLoad<Sprite> load = Resources.LoadAsync<Sprite>(path);
        // Recorded before the wait, so that ClearPictures also finds a load that hasn't finished.
        loaded.Add(load);
        yield return load;
        if (!IsOpen) yield break;
        image.Sprite = load.Result;
        image.Object.SetActive(load.Result);
    }

    private void ClearPictures()
    {
        // The images let go of the sprites before these are released.
        foreach (Image image in (Image[])[textureBackground, spriteLeftSpeaker, spriteRightSpeaker])
        {
            image.Sprite = null;
            image.Object.SetActive(false);
        }
        foreach (AssetLoad<Sprite> load in loaded) Resources.Release(load);
        loaded.Clear();
    }
}
