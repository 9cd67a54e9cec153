using Kr.Persistence;

namespace Kr;

// Which of two states of a company goes on. A file tells the local time of the computer that wrote it: it says which save it is, but not
// which of two was later, as clocks are put right and players travel.
public static partial class KrGameServices
{
    private enum Newer { Neither, Here, InCloud, Both }

    /// <summary>The preference with the true time of the slot's last save, behind the one that its file tells.</summary>
    private static string TimeOf(KrProfileSlot slot) => $"CloudTime{slot}";

    /// <summary>The same for the save that this computer and the cloud last had in common.</summary>
    private static string MeetingOf(KrProfileSlot slot) => $"CloudMeeting{slot}";

    /// <summary>Keeps the true time of a save.</summary>
    /// <param name="told">By the company's file, which knows no time zone: with one, the note would say another hour in the next.</param>
    internal static void NoteSave(KrProfileSlot slot, DateTime told) =>
        Note(TimeOf(slot), DateTime.SpecifyKind(told, DateTimeKind.Unspecified), DateTime.UtcNow);

    private static void Note(string preference, DateTime told, DateTime saved) =>
        KrPlayerPrefs.SetString(preference, $"{UniversalTime.Write(told)} {UniversalTime.Write(saved)}");

    private static (DateTime Told, DateTime Saved)? Noted(string preference) =>
        KrPlayerPrefs.GetString(preference).Split(' ') is [var told, var saved]
            ? (UniversalTime.Parse(told), UniversalTime.Parse(saved)) : null;

    private static DateTime SavedAt(CloudSavegame game, byte[] company) =>
        game.Saved == default ? KrSerializableObjectManager.GetDateFromProfileBytes(company).ToUniversalTime() : game.Saved;

    /// <param name="told">By the company's file.</param>
    private static DateTime SavedAt(KrProfileSlot slot, DateTime told) =>
        Noted(TimeOf(slot)) is { } last && last.Told == told ? last.Saved : told.ToUniversalTime();

    /// <summary>Looks who has gone on since they last had the same company. Where they never had, the later save is the newer.</summary>
    /// <param name="saved">The company in the cloud, in universal time.</param>
    private static Newer Compare(KrProfileSlot slot, byte[] company, DateTime saved)
    {
        DateTime here = KrSerializableObjectManager.GetDateFromProfile(slot);
        DateTime there = KrSerializableObjectManager.GetDateFromProfileBytes(company);
        if (here == there) return Newer.Neither;
        if (Noted(MeetingOf(slot)) is not { } meeting) return saved > SavedAt(slot, here) ? Newer.InCloud : Newer.Here;
        if (there == meeting.Told) return Newer.Here;
        return here == meeting.Told ? Newer.InCloud : Newer.Both;
    }

    /// <summary>From now on the cloud's company is known here: only what comes after it is news.</summary>
    private static void NoteMeeting(KrProfileSlot slot, byte[] company, DateTime saved) =>
        Note(MeetingOf(slot), KrSerializableObjectManager.GetDateFromProfileBytes(company), saved);

    /// <summary>Another computer has put a company there that this one has not seen: an upload would replace it.</summary>
    private static bool IsUnknown(KrProfileSlot slot, CloudSavegame game) =>
        game.Saved != default && Noted(MeetingOf(slot)) is { } meeting && meeting.Saved != game.Saved;

    /// <summary>False when the company is not whole.</summary>
    private static bool Take(KrProfileSlot slot, byte[] company, DateTime saved)
    {
        if (!KrSerializableObjectManager.CreateProfileFromBytes(company, slot)) return false;
        Note(TimeOf(slot), KrSerializableObjectManager.GetDateFromProfileBytes(company), saved);
        NoteMeeting(slot, company, saved);
        return true;
    }

    /// <summary>Keeps the company in the slot; the one from the cloud becomes a backup of it, if there is room for one.</summary>
    private static bool Keep(KrProfileSlot slot, byte[] company, DateTime saved)
    {
        byte[] kept = CompanyPackage.Pack(slot); // it may get no backup of its own when the other takes its place
        return Take(slot, company, saved) && KrSerializableObjectManager.CreateProfileFromBytes(kept, slot);
    }
}
