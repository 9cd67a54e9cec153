using System.Security.Cryptography;
using System.Text;

namespace Kr.Persistence;

/// <summary>
/// Which company a saved game holds, and from which saves it has come. By this two computers tell who has gone on with whose game: their
/// clocks can't. It lies beside the profile and travels with it. A company of an earlier version gets its history at the next save.
/// </summary>
internal sealed class CompanyHistory
{
    public const string FileName = "History.txt";

    /// <summary>Weeks of play. Whoever comes back to a computer after more than that is asked which company stays.</summary>
    private const int MostNames = 4000;

    /// <summary>Its own and its profile's checksum.</summary>
    private const int NamesOfSave = 2;

    private const int IdBytes = 8;

    /// <summary>Lines before those of the saves: the profile's checksum, the company, the time.</summary>
    private const int HeadLines = 3;

    /// <summary>
    /// The newest first. Each save has a name of its own and, behind it, its profile's checksum: where an earlier version has fetched or
    /// copied the company, that is all that it is known by.
    /// </summary>
    private readonly string[] saves;

    private CompanyHistory(string company, DateTime saved, string[] saves) => (Company, Saved, this.saves) = (company, saved, saves);

    /// <summary>Stays the same however often and wherever the company is saved. Empty until this version of the game saves it.</summary>
    public string Company { get; }

    /// <summary>In universal time, by the clock of the computer that saved it: for the player only.</summary>
    public DateTime Saved { get; }

    /// <summary>All names of its saves.</summary>
    public IReadOnlyList<string> Saves => saves;

    public string LastSave => saves[0];

    /// <summary>This game is the other one or has gone on from it: nothing is lost where it replaces the other.</summary>
    public bool Includes(CompanyHistory other) => saves.Contains(other.LastSave);

    /// <summary>Both are states of one company, whichever is the later.</summary>
    public bool IsSameCompany(CompanyHistory other) => Company.Length > 0 && Company == other.Company;

    /// <summary>That of the saved game in a slot; null for an empty one.</summary>
    public static CompanyHistory? Read(KrProfileSlot slot)
    {
        byte[] profile = KrSerializableObjectManager.GetBytesForProfile(slot);
        return profile.Length == 0 ? null : ReadBeside(profile, KrProfileManager.GetProfilePath(slot));
    }

    /// <param name="profile">The profile file in that folder.</param>
    /// <param name="folder">Of the company.</param>
    public static CompanyHistory ReadBeside(byte[] profile, string folder)
    {
        string notes = Path.Combine(folder, FileName);
        return Read(profile, File.Exists(notes) ? HeldFile.Await(() => File.ReadAllBytes(notes)) : []);
    }

    /// <summary>
    /// A profile whose notes are missing or belong to another, as an earlier version or a person has put it there, is known by its content.
    /// </summary>
    /// <param name="profile">The profile file, or whatever was found in its place.</param>
    public static CompanyHistory Read(byte[] profile, byte[] notes)
    {
        string[] lines = Encoding.UTF8.GetString(notes).Split('\n');
        string content = ChecksumOf(profile);
        return lines.Length > HeadLines && lines[0] == content
            ? new(lines[1], UniversalTime.Parse(lines[2]), lines[HeadLines..])
            : new("", KrSerializableObjectManager.GetDateFromProfileBytes(profile).ToUniversalTime(), [content]);
    }

    /// <summary>Adds the save that waits in the slot's files.</summary>
    public static void NoteSave(KrProfileSlot slot, KrSlotFiles files)
    {
        CompanyHistory? before = Read(slot);
        Next(before?.Company ?? NewId(), before?.saves ?? [], DateTime.UtcNow).Write(KrProfileManager.GetProfileFileName(slot), files);
    }

    /// <summary>
    /// Adds the backup that waits in the slot's files. It is a new save of the company, which has gone back: otherwise the state that it
    /// left would come back from the cloud as the later one.
    /// </summary>
    public static void NoteRestored(KrProfileSlot slot, KrSlotFiles files)
    {
        string profileFile = KrProfileManager.GetProfileFileName(slot);
        CompanyHistory backup = Read(ReadWaiting(files, profileFile), ReadWaiting(files, FileName));
        CompanyHistory? before = Read(slot);
        bool isOther = before is null || backup.Company.Length > 0 && backup.Company != before.Company;
        CompanyHistory next = isOther
            ? Next(backup.Company, backup.saves, DateTime.UtcNow)
            : Next(before!.Company, [.. before.saves.Union(backup.saves)], DateTime.UtcNow);
        next.Write(profileFile, files);
    }

    /// <summary>
    /// The player has chosen the company in a slot over another state of it. It counts as come from both: a computer that has the other one
    /// goes on with this, and asks no more.
    /// </summary>
    public static void NoteChosen(KrProfileSlot slot, CompanyHistory other) =>
        Read(slot)!.NoteChosen(KrProfileManager.GetFiles(slot), KrProfileManager.GetProfileFileName(slot), other);

    /// <param name="files">Those of this company, wherever it lies.</param>
    /// <param name="profileFile">Name of the profile among them.</param>
    /// <param name="other">May be this company as well: then it has been chosen again, and is later than what it gave way to.</param>
    public void NoteChosen(KrSlotFiles files, string profileFile, CompanyHistory other)
    {
        // The last saves first: the end of a long history is forgotten.
        IEnumerable<string> last = saves.Take(NamesOfSave).Union(other.saves.Take(NamesOfSave));
        files.Recover();
        Next(Company, [.. last.Union(saves).Union(other.saves)], Saved).Write(profileFile, files);
        files.Save();
    }

    private static CompanyHistory Next(string company, string[] before, DateTime saved)
    {
        // Two computers with the same company of an earlier version have to give it the same name.
        string name = company.Length > 0 ? company : before[0];
        return new(name, saved, [NewId(), .. before.Take(MostNames)]);
    }

    private void Write(string profileFile, KrSlotFiles files)
    {
        string profile = ChecksumOf(ReadWaiting(files, profileFile));
        string text = string.Join('\n', [profile, Company, UniversalTime.Write(Saved), LastSave, profile, .. saves[1..]]);
        files.Write(FileName, stream => stream.Write(Encoding.UTF8.GetBytes(text)));
    }

    private static byte[] ReadWaiting(KrSlotFiles files, string name)
    {
        using Stream? file = HeldFile.Await(() => files.OpenRead(name));
        if (file is null) return [];
        byte[] content = new byte[file.Length];
        file.ReadExactly(content);
        return content;
    }

    private static string NewId() => RandomNumberGenerator.GetHexString(2 * IdBytes, lowercase: true);

    private static string ChecksumOf(byte[] file) => Convert.ToHexStringLower(SHA256.HashData(file).AsSpan(0, IdBytes));
}
