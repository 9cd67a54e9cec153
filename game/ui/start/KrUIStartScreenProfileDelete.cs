/*
 * Offers four ways on from the selected company: editing it, restoring a backup, deleting it, or
 * uploading it with a support code. InitScreen builds the buttons and the list of backups once, in
 * the same place, and ShowBackupList decides which of the two is seen and takes input. FillScreen
 * loads the data of the active profile and makes the backup rows, and ClearScreen removes them
 * again. Restoring and deleting both ask first, and go back to the previous screen only after they
 * succeed.
 */
using System.Globalization;
using Kr.Localization;
using Kr.Persistence;
using Backup = Kr.Persistence.KrSerializableObjectManager.BackupWrapper;

namespace Kr.UI;

/// <summary>Changes a company, brings back one of its backups, or deletes it.</summary>
public sealed class KrUIStartScreenProfileDelete : KrUIScreen
{
    private KrUIButton buttonRestoreBackup = null!, buttonKeepProfile = null!;
    private CanvasGroup cGroupButtons = null!, cGroupBackupList = null!;
    private KrUIAnimationControl aniControlButtons = null!, aniControlBackupList = null!;
    private (KrUIText Bold, KrUIText Light) titleEdit, titleBackup;
    private Legend legend = null!;

    /// <summary>
    /// One entry for each row in the list, in the order shown. The count also decides the shade of
    /// the next row and whether the restore button is enabled.
    /// </summary>
    private readonly List<KrUILabelPair> backupItems = [];
    private ScrollView backupList = null!;

    private KrUIButton buttonUpload = null!;

    private KrUIStartMenu StartMenu => (KrUIStartMenu)menu;

    /// <summary>
    /// Both groups get the whole inner area and lie on top of each other, so they must never be
    /// shown together.
    /// </summary>
    public override void InitScreen()
    {
        Kit page = Kit.On(Object);
        Area panel = KrUIStartMenu.PanelPlace with { Width = 912 }, inside = panel.Inset(32, 28);
        Kit card = page.Card(panel);
        BuildButtons(card.Group(inside, "Buttons"), inside);
        BuildBackupList(card.Group(inside, "Backups"), inside);
        legend = page.Legend(new(96, 972, 1728, 52));
    }

    private void BuildButtons(Kit kit, Area place)
    {
        cGroupButtons = kit.Fader;
        // For the buttons, Highlight means invisible: ShowBackupList uses it to fade them out
        // while the list is open.
        aniControlButtons = Fading.On(cGroupButtons, normal: 1, highlight: 0);
        titleEdit = kit.TwoToneTitle(place.CutTop(48, 20), Lettering.Heading);
        // Taken from the bottom before the explained buttons take their rows from the top, so that
        // these cannot run into it.
        Area foot = place.CutBottom(Kit.ButtonHeight);
        // Also the button that gets the selection back when the list of backups closes.
        NavigationStartElement = Explained(KrText.startScreen_buttonEditProfile, KrText.startScreen_editProfileText,
            () => menu.ShowScreen(ScreenType.StartProfileCreation), Rank.Main);
        buttonRestoreBackup = Explained(KrText.startScreen_buttonRestoreBackup, KrText.startScreen_restoreBackupText,
            () => ShowBackupList(true, instant: false), Rank.Other);
        Explained(KrText.delete, KrText.startScreen_deleteProfileText, AskToDelete, Rank.Danger);
        kit.Button(foot.CutLeft(200), KrText.UILegend_Back, () => ShowPreviousScreen());
        buttonUpload = kit.Button(foot.CutRight(360), KrText.support_button, OnOpenUploadTAN);

        // Cuts its row from the shared place, so the order of the calls is the order on the
        // screen. The button takes 420 of the width and a gap of 28, the explanation gets what
        // remains.
        KrUIButton Explained(KrText name, KrText explanation, Action clicked, Rank rank)
        {
            Area row = place.CutTop(Kit.ButtonHeight, 16);
            KrUIButton button = kit.Button(row.CutLeft(420, 28), name, clicked, rank);
            KrUIText text = kit.Paragraph<KrUIText>(row, "", Lettering.Small, Palette.SoftText);
            text.Place = TextPlace.Middle;
            text.SetLocaKey(explanation);
            return button;
        }
    }

    /// <summary>
    /// The question names the company, then after an empty line what deleting means. A company
    /// saved online gets one more sentence, as its cloud copy goes too.
    /// </summary>
    private void AskToDelete()
    {
        KrProfile company = KrProfileManager.ActiveProfile;
        string text = $"{company.Names}\n\n{KrText.startScreen_deleteProfileDescription.Translate()}";
        if (company.useCloudSync) text += $" {KrText.startScreen_deletedInCloud.Translate()}";
        KrUIWindowController.ShowConfirmWindow(new KrUIConfirmWindow.KrUIConfirmWindowData(
            KrText.startScreen_DeleteProfileTitle.Translate(), text, DeleteProfile, null, KrText.delete.Translate(),
            KrText.cancel.Translate()) { useSecureConfirm = true });
    }

    private void DeleteProfile()
    {
        KrProfileSlot slot = KrProfileManager.ActiveSlot;
        // Read before deleting, because the active profile cannot be relied on for it afterwards.
        bool isInCloud = KrProfileManager.ActiveProfile.useCloudSync;
        try { KrProfileManager.DeleteProfile(slot); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The company could not be removed from the disk: the player is told, the screen stays
            // open and the cloud copy is left alone.
            Log.Exception(e, $"Deleting {slot}");
            KrUIWindowController.ShowConfirmWindow(KrText.startScreen_notDeleted, KrText.startScreen_outOfReachText, null);
            return;
        }
        // Only after the local files are gone, so a failed deletion does not cost the player the
        // online copy.
        if (isInCloud) KrGameServices.DeleteCloudProfile(slot);
        ShowPreviousScreen();
    }

    /// <summary>
    /// The rows must be loaded before the restore button is set, since their count enables it. The
    /// list starts hidden without a fade.
    /// </summary>
    public override void FillScreen()
    {
        StartMenu.SelectedSlot.SetProfileData(KrProfileManager.ActiveSlot, showCloud: true, showBottomBar: true);
        StartMenu.SelectedSlot.ShowSlot(true);
        KrUIStartMenu.SetFormattedTitle(KrText.startScreen_editProfileTitle.Translate(), titleEdit.Bold, titleEdit.Light);
        KrUIStartMenu.SetFormattedTitle(KrText.startScreen_backupTitle.Translate(), titleBackup.Bold, titleBackup.Light);
        LoadBackupList();
        ShowBackupList(false, instant: true);
        // Without backups the list cannot be opened by this button, which keeps ShowBackupList
        // from reaching for a first row that is not there.
        buttonRestoreBackup.SetEnabled(backupItems.Count > 0);
        buttonUpload.SetActive(KrSerializableObjectManager.CanUploadProfiles);
        legend.Set(("A", KrText.UILegend_Confirm.Translate()), ("B", KrText.UILegend_Back.Translate()));
    }

    /// <summary>
    /// Removes the rows as well, so that the next FillScreen starts with an empty list.
    /// </summary>
    public override void ClearScreen()
    {
        StartMenu.SelectedSlot.ResetSlot();
        StartMenu.SelectedSlot.ShowSlot(false);
        ClearBackupList();
    }

    /// <summary>Moves the selection from the list of backups to the buttons.</summary>
    public override bool HandleControllerBackButton()
    {
        // Interactable tells whether the list is open. With the buttons in front, false leaves the
        // press to the caller.
        if (!cGroupBackupList.Interactable) return false;
        ShowBackupList(false, instant: false);
        return true;
    }

    public override bool HandleAndroidBackButton() => HandleControllerBackButton();

    // The list of earlier states, the newest on top.

    private void BuildBackupList(Kit kit, Area place)
    {
        cGroupBackupList = kit.Fader;
        // No highlight value is given here, as the list only changes between Default and Disabled.
        aniControlBackupList = Fading.On(cGroupBackupList, normal: 1);
        titleBackup = kit.TwoToneTitle(place.CutTop(48, 12), Lettering.Heading);
        buttonKeepProfile = kit.Button(place.CutBottom(Kit.ButtonHeight, 12).CutLeft(400), KrText.startScreen_keepProfile,
            () => ShowBackupList(false, instant: false));
        backupList = kit.List(place with { Width = place.Width - 16 }, spacing: 0);
    }

    /// <summary>
    /// Flips both groups at once: the fades may take time, but input changes hands immediately. An
    /// instant call leaves the selection alone, as does a mouse in hand.
    /// </summary>
    private void ShowBackupList(bool show, bool instant)
    {
        aniControlButtons.StartAnimation(show ? KrUIAnimation.State.Highlight : KrUIAnimation.State.Default, instant);
        aniControlBackupList.StartAnimation(show ? KrUIAnimation.State.Default : KrUIAnimation.State.Disabled, instant);
        cGroupBackupList.Interactable = cGroupBackupList.BlocksPointer = show;
        cGroupButtons.Interactable = cGroupButtons.BlocksPointer = !show;
        if (instant || !EventSystem.ShowsFocus) return;
        (show ? backupItems[0].button! : NavigationStartElement!).Select();
    }

    private void LoadBackupList()
    {
        string name = $"{KrProfileManager.ActiveProfile.profileName} backup".Replace(' ', '_');
        // The date follows the language of the game, or the invariant culture while none is set.
        CultureInfo language = KrTextManager.currentLanguage ?? CultureInfo.InvariantCulture;
        // Turned round, so that the last backup reported becomes the top row.
        foreach (Backup backup in Enumerable.Reverse(KrSerializableObjectManager.GetBackupInfos(KrProfileManager.ActiveSlot)))
        {
            Kit row = Kit.Row(backupList, KrUILabelPair.Height, name);
            KrUILabelPair item = KrUILabelPair.Build(row, row.Area, isPressable: true);
            item.SetPair(name, backup.timeStamp.ToLocalTime().ToString("g", language));
            // Keeps tags in a player's own profile name from being read as formatting.
            item.titel.IsRich = false;
            item.SetBackgroundColor(backupItems.Count % 2 == 0 ? KrUIHelper.COLOR_WHITE_10 : KrUIHelper.COLOR_BLACK_50);
            // Each row holds on to its own backup, so the press restores the one it shows,
            // whatever its position.
            item.AddOnClickListener(() => StartBackupRestore(backup));
            backupItems.Add(item);
        }
    }

    private void ClearBackupList()
    {
        // Takes the surrounding row away along with the item; destroying the item alone would
        // leave an empty row in the list.
        foreach (KrUILabelPair item in backupItems) item.Transform.Parent!.Object.DestroyNow();
        backupItems.Clear();
    }

    private void StartBackupRestore(Backup backup) =>
        KrUIWindowController.ShowConfirmWindow(KrText.message_RestoreProfileHeader, KrText.message_RestoreProfileText,
            () => Restore(backup), null);

    private void Restore(Backup backup)
    {
        bool isRestored = false;
        // A false result and an unreachable file are treated alike: nothing is reloaded, the
        // screen stays and the failure message appears.
        try { isRestored = KrSerializableObjectManager.RestoreBackup(KrProfileManager.ActiveSlot, backup); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Exception(e, this); }
        if (isRestored)
        {
            // Must come before the change of screen, so that the previous one shows the restored
            // company.
            KrProfileManager.LoadProfileData();
            ShowPreviousScreen();
        }
        KrUIWindowController.ShowMessageWindow(isRestored ? KrText.message_RestoreProfileSuccess : KrText.message_RestoreProfileFailed, 2);
    }

    // The support team can be given the company, if it has sent a code.

    private static void OnOpenUploadTAN()
    {
        // Remembered before the window opens, so the code applies to the slot that was active when
        // the button was pressed.
        KrProfileSlot slot = KrProfileManager.ActiveSlot;
        KrUIWindowController.AskForSupportCode(code => KrSerializableObjectManager.UploadProfile(slot, code));
    }
}
