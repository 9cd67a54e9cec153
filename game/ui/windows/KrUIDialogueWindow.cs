using Kr.Localization;
using Kr.Persistence;

namespace Kr.UI;

/// <summary>A talk between somebody on the left and the player's character on the right. The lines appear one after the other.</summary>
public sealed partial class KrUIDialogueWindow : KrUIWindow<KrUIDialogueWindow.KrUIDialogueWindowData>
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

    private const string LeftSpeaker = "UI/Characters/512x512_NPC01";

    public KrUIText labelHeader01 = null!;
    public KrUIButton buttonNextItem = null!, buttonConfirm = null!;

    /// <summary>The lines themselves: a click on them goes on, too.</summary>
    public KrUIButton buttonList = null!;
    public ScrollView scrollView = null!;

    private readonly Stack<KrUIDialogueWindowItem> itemPool = [], activeItems = [];
    private KrUIDialogueWindowData currentData = null!;
    private int dialogueIndex;

    private bool IsOver => dialogueIndex >= currentData.dataItems.Length;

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
        currentData = data;
        dialogueIndex = 0;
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
        line.Transform.SetAsLast();
        line.Setup(currentData.dataItems[dialogueIndex++]);
        activeItems.Push(line);
        StartRoutine(ScrollToEnd());
        buttonConfirm.SetActive(IsOver);
        buttonNextItem.SetActive(!IsOver);
        (IsOver ? buttonConfirm : buttonNextItem).Select();
    }

    public override void OnBackButton(KrInputManager.ButtonState state)
    {
        if (state != KrInputManager.ButtonState.Up) return;
        if (IsOver) OnConfirm(); else ShowNextItem();
    }

    /// <summary>A usually presses the selected button; this is for when a mouse click has left none selected.</summary>
    public override void OnControllerConfirmButton(KrInputManager.ButtonState state)
    {
        if (EventSystem.Current && EventSystem.Current.Selected == null) OnBackButton(state);
    }

    private void OnConfirm() => Close(requeue: false);

    protected override void CloseWindow() => aniControl.StartAnimation(KrUIAnimation.State.Disabled, Leave, instant: false);

    private void Leave()
    {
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
}
