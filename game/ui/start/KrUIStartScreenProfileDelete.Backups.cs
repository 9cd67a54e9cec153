/*
 * Shows the backups of the active profile in a list that trades places with the main buttons.
 * LoadBackupList makes a pressable row for each backup, and a press asks for confirmation before
 * Restore brings that state back. ShowBackupList fades one group in and the other out and lets
 * only the visible one take input. The rows are kept in backupItems, which ClearBackupList must
 * empty before the next load, or they would be listed twice.
 */
using System.Globalization;
using Kr.Localization;
using Kr.Persistence;
using Backup = Kr.Persistence.KrSerializableObjectManager.BackupWrapper;

namespace Kr.UI;

// The list of earlier states, the newest on top.
public sealed partial class KrUIStartScreenProfileDelete
{
    private readonly List<KrUILabelPair> backupItems = [];
    private ScrollView backupList = null!;

    private void BuildBackupList(Kit kit, Area place)
    {
        cGroupBackupList = kit.Fader;
        aniControlBackupList = Fading.On(cGroupBackupList, normal: 1);
        titleBackup = kit.TwoToneTitle(place.CutTop(48, 12), Lettering.Heading);
        buttonKeepProfile = kit.Button(place.CutBottom(Kit.ButtonHeight, 12).CutLeft(400), KrText.startScreen_keepProfile,
            () => ShowBackupList(false, instant: false));
        // Title and button have taken their strips from the place by now; the list gets the rest.
        backupList = kit.List(place with { Width = place.Width - 16 }, spacing: 0);
    }

    private void ShowBackupList(bool show, bool instant)
    {
        aniControlButtons.StartAnimation(show ? KrUIAnimation.State.Highlight : KrUIAnimation.State.Default, instant);
        aniControlBackupList.StartAnimation(show ? KrUIAnimation.State.Default : KrUIAnimation.State.Disabled, instant);
        cGroupBackupList.Interactable = cGroupBackupList.BlocksPointer = show;
        cGroupButtons.Interactable = cGroupButtons.BlocksPointer = !show;
        // Selects only for keys or gamepad. Showing the list then needs at least one row, as the
        // first is selected.
        if (instant || !EventSystem.ShowsFocus) return;
        (show ? backupItems[0].button! : NavigationStartElement!).Select();
    }

    private void LoadBackupList()
    {
        // For a profile called "Big Farm" this gives "Big_Farm_backup".
        string name = $"{KrProfileManager.ActiveProfile.profileName} backup".Replace(' ', '_');
        CultureInfo language = KrTextManager.currentLanguage ?? CultureInfo.InvariantCulture;
        foreach (Backup backup in Enumerable.Reverse(KrSerializableObjectManager.GetBackupInfos(KrProfileManager.ActiveSlot)))
        {
            Kit row = Kit.Row(backupList, KrUILabelPair.Height, name);
            KrUILabelPair item = KrUILabelPair.Build(row, row.Area, isPressable: true);
            item.SetPair(name, backup.timeStamp.ToLocalTime().ToString("g", language));
            // The name holds what the player typed, so tags in it are shown as plain text.
            item.titel.IsRich = false;
            // Counted before the row is added: the first has 0 and gets the light shade, the
            // second has 1 and the dark one.
            item.SetBackgroundColor(backupItems.Count % 2 == 0 ? KrUIHelper.COLOR_WHITE_10 : KrUIHelper.COLOR_BLACK_50);
            item.AddOnClickListener(() => StartBackupRestore(backup));
            backupItems.Add(item);
        }
    }

    private void ClearBackupList()
    {
        // The item sits inside a row of its own, so the parent is destroyed to take both away.
        foreach (KrUILabelPair item in backupItems) item.Transform.Parent!.Object.DestroyNow();
        backupItems.Clear();
    }

    private void StartBackupRestore(Backup backup) =>
        KrUIWindowController.ShowConfirmWindow(KrText.message_RestoreProfileHeader, KrText.message_RestoreProfileText,
            () => Restore(backup), null);

    private void Restore(Backup backup)
    {
        // Stays false when the restore reports failure and when the files are out of reach; both
        // end in the same message. Other exceptions pass through.
        bool isRestored = false;
        try { isRestored = KrSerializableObjectManager.RestoreBackup(KrProfileManager.ActiveSlot, backup); }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Exception(e, this); }
        if (isRestored)
        {
            // Reads the restored files before the previous screen opens, which would otherwise
            // show the old state.
            KrProfileManager.LoadProfileData();
            ShowPreviousScreen();
        }
        KrUIWindowController.ShowMessageWindow(isRestored ? KrText.message_RestoreProfileSuccess : KrText.message_RestoreProfileFailed, 2);
    }
}
