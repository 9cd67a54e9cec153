/*
 * Fills the report form from the tracker's lists and the state of the game, and files what the
 * player has written. InitReport needs a session, since KrMantis fills its lists on connecting.
 * OnSendReport checks the texts, gathers the issue and its attachments and hands Send to Work; the
 * text that Send returns goes to Finish. After a failure the form stays, and filedIssue and
 * sentAttachments let the next attempt go on where the last one stopped. ClearData resets both for
 * a new report.
 */
using Kr.Debugging.Mantis;
using Kr.MachineSystem;
using Kr.Persistence;
using Kr.Scene.GridSystem;

namespace Kr.UI;

// The form with which a fault is reported.
public sealed partial class KrUIMantisWindow
{
    private const int ShortestText = 3;

    /// <summary>Who usually mends the faults of a category, by name.</summary>
    private static readonly Dictionary<string, string> categoryToAssignee = [];

    private static readonly List<string> machineIDs = [.. Enum.GetNames<KrMachine.MachineID>()];

    /// <summary>
    /// Empty means that no log is attached; OnAttachLog switches between the two states.
    /// </summary>
    private byte[] logFile = [];

    /// <summary>The issue was filed, but not all that belongs to it arrived: it is not filed a second time.</summary>
    private int? filedIssue;

    /// <summary>The contents that have arrived with the issue.</summary>
    private readonly HashSet<object> sentAttachments = [];

    private string CurrentCategory => TextOf(category);

    private string CurrentMachineID => TextOf(machineId);

    private void InitReport()
    {
        category.Options = KrMantis.Categories;
        assignee.Options = KrMantis.AssigneeRealNames;
        reproducibility.Options = KrMantis.Reproducibilities;
        severity.Options = KrMantis.Severities;
        priority.Options = KrMantis.Priorities;
        machineId.Options = machineIDs;
        // A category picked by the player is kept when the form is filled again. CheckCategory
        // must follow in either case, because Choose sets a value quietly and OnChangeCategory is
        // not relied on to run.
        if (!categoryChanged) GuessCategory();
        CheckCategory();
    }

    private void OnChangeCategory()
    {
        categoryChanged = true;
        CheckCategory();
    }

    /// <summary>Takes the category that fits what the game is doing.</summary>
    private void GuessCategory()
    {
        // The first case that fits wins: a mission, then the debug camera, then a machine. With
        // the debug camera on and no stage found, the category stays as it is and the machine is
        // not looked at.
        if (GameContext.Mission.Length > 0) Choose(category, MissionCategory);
        else if (KrCameraManager.Instance && KrCameraManager.Instance.DebugCameraActive)
        {
            KrEVOStage stage = KrLocationManager.Instance
                ? KrLocationManager.Instance.GetStageOfPoint(KrCameraManager.CameraPositionBuffered)
                : KrEVOStage.None;
            // Writes the stage as that many letters I: a stage with the value 2 gives "EVO-II". If
            // the tracker has no such category, Choose falls back to the first.
            if (stage != KrEVOStage.None) Choose(category, $"EVO-{new string('I', (int)stage)}");
        }
        else if (GameContext.Machine.Length > 0)
        {
            Choose(category, MachineCategory);
            Choose(machineId, GameContext.Machine);
        }
    }

    /// <summary>Shows the fields that the category needs, and fills them.</summary>
    private void CheckCategory()
    {
        bool isAboutMission = CurrentCategory is MissionCategory or MissionLogicCategory;
        bool isAboutMachine = CurrentCategory == MachineCategory;
        missionRow.SetActive(isAboutMission);
        // Overwritten at each change of category, so what the player typed here does not outlive
        // one.
        mission.SetQuietly(isAboutMission ? GameContext.Mission : "");
        machineRow.SetActive(isAboutMachine);
        Choose(machineId, isAboutMachine ? GameContext.Machine : "");
        // Replaces the assignee chosen before. A category without an entry gives "", which is the
        // first name in the list and stands for nobody.
        Choose(assignee, categoryToAssignee.GetValueOrDefault(CurrentCategory, ""));
    }

    private Issue CreateIssue()
    {
        // AssigneeRealNames and AssigneeNames run in the same order, so the index chosen by name
        // also finds the account. Index 0 gives an empty account, and ToXml then leaves the
        // handler out.
        int person = assignee.Value;
        var issue = new Issue
        {
            Project = KrMantis.project!,
            Category = CurrentCategory,
            Reproducibility = TextOf(reproducibility),
            Severity = TextOf(severity),
            Priority = TextOf(priority),
            Reporter = KrMantis.User,
            Handler = person < KrMantis.AssigneeNames.Count ? KrMantis.AssigneeNames[person] : "",
            Summary = summary.Value,
            Description = description.Value,
            StepsToReproduce = steps.Value,
            AdditionalInformation = additional.Value,
            System = KrDeviceSpecs.operatingSystem,
            Platform = KrDeviceSpecs.deviceType switch { DeviceKind.Desktop => "Editor", DeviceKind.Handheld => "Android", _ => "Unknown" },
        };
        // There may be no grid where the fault occurred; the position is then left out. Otherwise
        // it reads like "12:7".
        if (KrGridManager.Instance && KrGridManager.Instance.grid is { } grid)
            Add("Position", $"{grid.currentCenter.x}:{grid.currentCenter.y}");
        Add("MachineID", CurrentMachineID);
        Add("Version", KrAdministration.GameVersion);
        Add("Plattform", KrAdministration.IsDesktop ? "Standalone" : "Undefined");
        return issue;

        void Add(string field, string value)
        {
            // A field that the project does not know is dropped silently, so the issue can still
            // be filed in a project without it.
            if (KrMantis.GetCustomFieldForIssue(field, value) is { } entry) issue.CustomFields.Add(entry);
        }
    }

    private void OnSendReport()
    {
        // Two characters are refused and three are enough.
        if (summary.Value.Length < ShortestText) Tell("Summery empty or to short!");
        else if (description.Value.Length < ShortestText) Tell("Description empty or to short!");
        else
        {
            reportNotice.Content = "";
            // The form is read here, before Work starts, so that Send works on fixed values and
            // touches no controls.
            Issue issue = CreateIssue();
            List<(string Name, byte[] Content, object Key)> attachments = CollectAttachments();
            Work(() => Send(issue, attachments), Finish);
        }
    }

    /// <summary>Each with what it is known by when it is sent again: pictures change their names when one is taken away.</summary>
    private List<(string Name, byte[] Content, object Key)> CollectAttachments()
    {
        // A picture is known by its byte array, which the set compares by reference. If the first
        // of two is deleted, the second is renamed from screenshot_1.jpg to screenshot_0.jpg but
        // is still recognised as sent. Profile and log are known by name, so once arrived they are
        // not sent again for the same issue.
        List<(string, byte[], object)> attachments =
            [.. screenshots.Select(static (shot, i) => ($"screenshot_{i}.jpg", shot.Data, shot.Data))];
        if (KrProfileManager.ActiveSlot != KrProfileSlot.Undefined && File.Exists(KrProfileManager.GetActiveProfileDataPath()))
            attachments.Add(("profile.krp", File.ReadAllBytes(KrProfileManager.GetActiveProfileDataPath()), "profile.krp"));
        if (logFile.Length > 0) attachments.Add(("Log.txt", logFile, "Log.txt"));
        return attachments;
    }

    /// <summary>Gives an empty text, or what went wrong.</summary>
    private string Send(Issue issue, List<(string Name, byte[] Content, object Key)> attachments)
    {
        try
        {
            // Filed on the first attempt that succeeds; if IssueAdd throws, filedIssue stays null
            // and the next attempt files it.
            filedIssue ??= KrMantis.IssueAdd(issue);
            int number = filedIssue.Value;
            foreach ((string name, byte[] content, object key) in attachments)
            {
                if (sentAttachments.Contains(key)) continue;
                KrMantis.IssueAttachmentAdd(number, name, Path.GetExtension(name), content);
                // Noted after the call has returned, so an attachment that failed is tried again.
                // If the second of three fails, the next Send skips the first and goes on with the
                // second.
                sentAttachments.Add(key);
            }
            return "";
        }
        catch (TrackerException e) { return e.Message; }
    }

    private void Finish(string problem)
    {
        // The form is neither cleared nor closed here, as the player needs it and the remembered
        // state to send again.
        if (problem.Length > 0)
        {
            Log.Warning($"[Mantis]: {problem}");
            Tell($"Error while sending report: <color=#ff0000>{problem}</color>.", LongMessage);
            return;
        }
        // ClearData does nothing while isBusy is set, so that must have been reset before Finish
        // is called.
        ClearData();
        CloseWindow();
        Tell("Mantis report sended successfully!");
    }

    /// <summary>
    /// The loop over the pictures ends because OnDeleteScreenshot is expected to take the given one
    /// out of screenshots. Clearing categoryChanged lets InitReport guess again, and CheckCategory
    /// comes last because it sets mission, machine and assignee to fit the category chosen above.
    /// </summary>
    private void ClearData()
    {
        if (isBusy) return; // the report is on its way
        while (screenshots.Count > 0) OnDeleteScreenshot(screenshots[0]);
        Choose(category, UsualCategory);
        foreach (Dropdown choice in (Dropdown[])[reproducibility, severity, priority, assignee, machineId]) choice.SetQuietly(0);
        foreach (InputField field in (InputField[])[summary, description, steps, additional, mission]) field.SetQuietly("");
        filedIssue = null;
        sentAttachments.Clear();
        categoryChanged = false;
        CheckCategory();
    }

    private void OnAttachLog()
    {
        // The entries are taken at the moment of the press; what is logged later is not in the
        // attachment. Pressing again drops them.
        logFile = logFile.Length == 0 ? KrDebug.GetLogEntrys() : [];
        logButton.Object.GetInChildren<Text>()!.Content = logFile.Length > 0 ? "DETACH LOG" : "ATTACH LOG";
    }

    /// <summary>In the form as well, which lies over the game's messages.</summary>
    private void Tell(string text, float seconds = ShortMessage)
    {
        // Written to both forms, so it does not matter which of them is showing.
        loginNotice.Content = reportNotice.Content = text;
        KrUIWindowController.ShowMessageWindow(text, seconds);
    }

    /// <summary>
    /// A list from the tracker can be empty while the value is 0; that gives an empty text instead
    /// of an index error.
    /// </summary>
    private static string TextOf(Dropdown choice) => choice.Value < choice.Options.Count ? choice.Options[choice.Value] : "";

    /// <summary>The first one when there is no such entry.</summary>
    private static void Choose(Dropdown choice, string text)
    {
        for (int i = 0; i < choice.Options.Count; i++)
        {
            if (choice.Options[i] != text) continue;
            choice.SetQuietly(i);
            return;
        }
        choice.SetQuietly(0);
    }
}
