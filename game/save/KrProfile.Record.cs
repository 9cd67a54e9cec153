using Kr.FileSystem;

namespace Kr.Persistence;

public sealed partial class KrProfile
{
    /// <summary>
    /// The version by which records tell which fields they have: that of the file they are read from. Records compare it with
    /// single-precision numbers, as 2.8f is less than 2.8.
    /// </summary>
    public static float VersionOf(KrFile? file) => file?.Version ?? KrProfileManager.ActiveProfile.ProfileVersion;

    public void Write(BinaryWriter writer, Type declaredType, object instance)
    {
        profileSlot = KrProfileManager.ActiveSlot;
        if (string.IsNullOrEmpty(profileName)) profileName = $"Profile Slot {(int)profileSlot}";
        gameVersion = KrAdministration.GameVersion;
        Head(new(writer));
        Data.Write(writer);
    }

    /// <summary>Without an active slot only what the list of slots shows is read: the head and the level.</summary>
    public object Read(BinaryReader reader, Type declaredType, KrFile? file)
    {
        float version = ReadHead(reader, file);
        Data = KrProfileManager.ActiveSlot == KrProfileSlot.Undefined ? PlayerData.ReadLevel(reader) : PlayerData.Read(reader, version);
        return this;
    }

    private float ReadHead(BinaryReader reader, KrFile? file)
    {
        ProfileVersion = VersionOf(file);
        Head(new(reader, ProfileVersion));
        profileName = InOneLine(profileName);
        companyName = InOneLine(companyName);
        return ProfileVersion;
    }

    private void Head(KrRecordFields fields)
    {
        if (fields.IsOlderThan(0.2f)) fields.Of(ref gameVersion); // another text stood before it
        fields.Of(ref gameVersion);
        fields.Of(ref profileName);
        fields.Of(ref companyName);
        fields.Of(ref companyColor);
        fields.Of(ref profileSlot);
        fields.Of(ref useCloudSync);
        fields.Of(ref character);
        IAPs_Bought = fields.After(2.7f).Of(IAPs_Bought);
    }

    /// <summary>A company from elsewhere may have any name: one with line breaks would run down over the start menu.</summary>
    internal static string InOneLine(string name) => string.Concat(name.Select(static letter => char.IsControl(letter) ? ' ' : letter));

    /// <summary>Whether two profiles agree in everything that the game would miss.</summary>
    public bool Equals(KrProfile? other) =>
        other is not null && profileName == other.profileName && companyName == other.companyName && profileSlot == other.profileSlot
        && useCloudSync == other.useCloudSync && character == other.character && Data.Equals(other.Data);

    /// <summary>Reads a part of a record. Damage ends the part, not the record: what follows is read from there on.</summary>
    private static bool Guard(string warning, Action read)
    {
        try
        {
            read();
            return true;
        }
        catch (Exception e)
        {
            LogBroken(warning, e);
            return false;
        }
    }

    private static void LogBroken(string warning, Exception e) => Log.Warning($"{warning} Broken Profile... {e.Message}");

    private static bool Approximately(float a, float b) =>
        MathF.Abs(a - b) < MathF.Max(0.000001f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon);
}
