namespace Kr.Debugging.Mantis;

/// <summary>The session with the bug tracker, and the lists that its forms offer. Its calls wait: make them on another thread.</summary>
public static class KrMantis
{
    private const string ServicePage = "mantisconnect.php";
    private const int None = -1;

    private static readonly List<string> categories = [], reproducibilities = [], severities = [], priorities = [];
    private static readonly Dictionary<string, ObjectRef> customFields = [];

    private static TrackerClient? session;

    public static bool loggedIn { get; private set; }

    public static int projectID { get; private set; } = None;

    public static ObjectRef? project { get; private set; }

    public static IReadOnlyList<string> Categories => categories;

    public static IReadOnlyList<string> Reproducibilities => reproducibilities;

    public static IReadOnlyList<string> Severities => severities;

    public static IReadOnlyList<string> Priorities => priorities;

    [Unused] public static IReadOnlyDictionary<string, ObjectRef> CustomFields => customFields;

    /// <summary>
    /// Who can be asked to mend a fault, from the services' settings ("Name=account, Name=account"). The first is nobody.
    /// </summary>
    public static IReadOnlyList<string> AssigneeRealNames => [.. Assignees.Select(static person => person.Name)];

    public static IReadOnlyList<string> AssigneeNames => [.. Assignees.Select(static person => person.Account)];

    /// <summary>The account of whoever is logged in.</summary>
    public static string User => session?.User ?? "";

    private static List<(string Name, string Account)> Assignees
    {
        get
        {
            List<(string, string)> people = [("", "")];
            foreach (string person in ServiceSettings.Get("tracker", "assignees").Split(',', StringSplitOptions.RemoveEmptyEntries))
                if (person.Split('=', StringSplitOptions.TrimEntries) is [var name, var account]) people.Add((name, account));
            return people;
        }
    }

    /// <summary>Gives an empty text, or what went wrong.</summary>
    public static string Connect(string username, string password, string url, string projectName)
    {
        if (url.Length == 0) return Refuse("No URL given!", "No URL given.");
        if (projectName.Length == 0) return Refuse("No project name given!", "No project name given.");
        try
        {
            session = new TrackerClient(AddressOf(url), username, password);
            session.CheckLogin();
            project = session.GetProjects().Find(found => found.Name == projectName);
            if (project is null)
            {
                string missing = $"Could not find project '{projectName}'.";
                Log.Error($"[Mantis]: {missing}");
                Disconnect();
                return missing;
            }
            projectID = project.Id;
            FillValues();
            loggedIn = true;
            return "";
        }
        catch (TrackerException e)
        {
            Log.Info($"[Mantis]: Error while connecting: {e.Message}");
            Disconnect();
            return e.Message;
        }
    }

    public static void Disconnect()
    {
        session?.Dispose();
        session = null;
        loggedIn = false;
        projectID = None;
        project = null;
    }

    public static void ProjectGetCustomFields()
    {
        customFields.Clear();
        foreach (ObjectRef field in session!.GetCustomFields(projectID)) customFields[field.Name] = field;
    }

    /// <summary>Null when the project has no such field.</summary>
    public static (ObjectRef Field, string Value)? GetCustomFieldForIssue(string name, string value) =>
        customFields.TryGetValue(name, out ObjectRef? field) ? (field, value) : null;

    /// <summary>Gives the number of the new issue.</summary>
    public static int IssueAdd(Issue issue) => Session.AddIssue(issue);

    /// <summary>Files an issue while the game goes on.</summary>
    /// <param name="callback">Told the number of the new issue in a later frame, or -1 when the tracker did not take it.</param>
    [Unused]
    public static void IssueAdd(Issue issue, Action<int> callback) => MainThread.Work(() =>
    {
        try { return IssueAdd(issue); }
        catch (TrackerException e)
        {
            Log.Warning($"[Mantis]: {e.Message}");
            return None;
        }
    }, callback);

    public static Issue IssueGet(int issueID) => Session.GetIssue(issueID);

    /// <summary>Issues of the project that a filter of the tracker lets through. Pages count from 1.</summary>
    public static List<Issue> IssueSearch(int filterID, int page, int pageSize) => Session.FindIssues(projectID, filterID, page, pageSize);

    /// <summary>Gives the number of the attachment.</summary>
    public static int IssueAttachmentAdd(int issueID, string fileName, string fileExtension, byte[] content) =>
        Session.AddAttachment(issueID, fileName, fileExtension, content);

    [Unused]
    public static int IssueAttachmentAdd(int issueID, string path) =>
        IssueAttachmentAdd(issueID, Path.GetFileName(path), Path.GetExtension(path), File.ReadAllBytes(path));

    private static TrackerClient Session => session ?? throw new TrackerException("Not logged in.");

    private static string AddressOf(string url) =>
        url.Contains(ServicePage) ? url : $"{url}{(url.EndsWith('/') ? "" : "/")}api/soap/{ServicePage}";

    private static string Refuse(string log, string answer)
    {
        Log.Error($"[Mantis] {log}");
        return answer;
    }

    private static void FillValues()
    {
        Fill(categories, session!.GetCategories(projectID));
        Fill(reproducibilities, session.GetEnumeration("reproducibility"));
        Fill(severities, session.GetEnumeration("severity"));
        Fill(priorities, session.GetEnumeration("priority"));
        ProjectGetCustomFields();
    }

    private static void Fill(List<string> list, List<string> values)
    {
        list.Clear();
        list.AddRange(values);
    }
}
