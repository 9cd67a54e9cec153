using System.Globalization;

namespace Kr.Persistence;

/// <summary>
/// A company that has given way to another one. It lies beside the slots in a folder of its own, with its ground and all its backups, until
/// the player brings it back to a free place.
/// </summary>
internal sealed record SetAsideCompany(string Folder, string ProfileFile, KrProfile Profile, CompanyHistory History)
{
    private static string Place => Path.Combine(KrProfileManager.GetSavegamePath(), "Set aside");

    /// <summary>Those that can be read, the latest first.</summary>
    public static List<SetAsideCompany> FindAll(int most = int.MaxValue)
    {
        var found = new List<SetAsideCompany>();
        if (!Directory.Exists(Place)) return found;
        foreach (string folder in Directory.GetDirectories(Place).OrderDescending(StringComparer.Ordinal))
        {
            if (found.Count == most) break;
            try
            {
                if (Find(folder) is { } company) found.Add(company);
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException) { Log.Exception(e, folder); }
        }
        return found;
    }

    /// <summary>Takes the company out of a slot, which is free then.</summary>
    public static void TakeFrom(KrProfileSlot slot)
    {
        string folder = KrProfileManager.GetProfilePath(slot);
        Directory.CreateDirectory(Place);
        HeldFile.Await(() => Directory.Move(folder, NewFolder(slot)));
        KrProfileManager.CreateProfileFolder(folder);
    }

    /// <summary>Keeps a company from elsewhere that has no place, or not yet. Gives its folder.</summary>
    public static string Add(KrProfileSlot slot, CompanyPackage company)
    {
        string folder = NewFolder(slot);
        var files = new KrSlotFiles(folder, KrProfileManager.GetProfileFileName(slot));
        company.Write(files, slot);
        files.Save();
        return folder;
    }

    public void BringBack(KrProfileSlot slot)
    {
        // Else the company that it gave way to would replace it as its later state. First: where its files are locked, nothing moves.
        History.NoteChosen(new KrSlotFiles(Folder, ProfileFile), ProfileFile, History);
        KrProfileManager.MoveInto(slot, Folder);
        KrGameServices.TakeUp(slot, History);
        KrProfileManager.LoadProfileData();
    }

    /// <summary>The profile has the name that it had in its slot.</summary>
    private static SetAsideCompany? Find(string folder)
    {
        if (Directory.GetFiles(folder, "Data0?.krp") is not [var path, ..]) return null;
        byte[] profile = File.ReadAllBytes(path);
        return CompanyPackage.Open(profile)?.ReadProfile() is { } company
            ? new(folder, Path.GetFileName(path), company, CompanyHistory.ReadBeside(profile, folder))
            : null;
    }

    /// <summary>Nothing that lies there is ever replaced.</summary>
    private static string NewFolder(KrProfileSlot slot)
    {
        string time = DateTime.Now.ToString("yyyy-MM-dd HH-mm-ss", CultureInfo.InvariantCulture);
        string place = Path.Combine(Place, $"{time} {slot}"), free = place;
        for (int i = 2; Directory.Exists(free); i++) free = $"{place} {i}";
        return free;
    }
}
