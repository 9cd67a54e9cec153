using Kr.Persistence;

namespace Kr;

// When companies were saved. Their files know only the local time of the computer that wrote them, which says little on another one.
public static partial class KrGameServices
{
    /// <summary>The preference with the true time of a company that came from the cloud, behind the one that its file tells.</summary>
    private static string TimeOf(KrProfileSlot slot) => $"CloudTime{slot}";

    private static DateTime SavedAt(CloudSavegame game, byte[] company) =>
        game.Saved == default ? KrSerializableObjectManager.GetDateFromProfileBytes(company).ToUniversalTime() : game.Saved;

    /// <param name="told">By the company's file.</param>
    private static DateTime SavedAt(KrProfileSlot slot, DateTime told) =>
        KrPlayerPrefs.GetString(TimeOf(slot)).Split(' ') is [var known, var time] && known == UniversalTime.Write(told)
            ? UniversalTime.Parse(time) : told.ToUniversalTime();

    /// <summary>False when the company is not whole.</summary>
    private static bool Take(KrProfileSlot slot, byte[] company, DateTime saved)
    {
        if (!KrSerializableObjectManager.CreateProfileFromBytes(company, slot)) return false;
        string told = UniversalTime.Write(KrSerializableObjectManager.GetDateFromProfileBytes(company));
        KrPlayerPrefs.SetString(TimeOf(slot), $"{told} {UniversalTime.Write(saved)}");
        return true;
    }
}
