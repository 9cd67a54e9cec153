using System.IO.Compression;
using System.Security.Cryptography;
using System.Text.RegularExpressions;
using Kr.FileSystem;

namespace Kr.Persistence;

/// <summary>
/// A company as one piece of data that can travel: its profile file, then an archive of its ground and its loads, then a checksum of both.
/// Whoever knows only profile files reads the beginning. One of an earlier version may be nothing but its profile file.
/// </summary>
internal sealed partial class CompanyPackage
{
    /// <summary>An archive may claim to hold more than any disk.</summary>
    private const long MostUnpacked = 256 << 20;

    /// <summary>The earliest that an archive can hold: the same company makes the same package at any time.</summary>
    private static readonly DateTimeOffset noTime = new(1980, 1, 1, 0, 0, 0, TimeSpan.Zero);

    /// <summary>More than there can be cells and beds.</summary>
    private const int MostFiles = 8192;

    /// <summary>Ground, loads of beds, their copies for a mission's restart, the list of purchases, and the company's history.</summary>
    [GeneratedRegex(@"^([A-Za-z0-9_-]+\.td(\.backup)?|Purchases\.txt|History\.txt)\z")]
    private static partial Regex OwnName { get; }

    private CompanyPackage(byte[] profile) => Profile = profile;

    public byte[] Profile { get; }

    /// <summary>The other files by their names.</summary>
    public Dictionary<string, byte[]> Files { get; } = [];

    public CompanyHistory History => CompanyHistory.Read(Profile, Files.GetValueOrDefault(CompanyHistory.FileName, []));

    /// <summary>
    /// All that is known of the company, whether or not anybody plays. Null where that can't be read: checksums tell only that a file is as
    /// somebody has written it.
    /// </summary>
    public KrProfile? ReadProfile()
    {
        try
        {
            using var file = new KrProfileFile();
            file.Open(Profile);
            return file.ProfileData[0]?.GetData<KrProfile.Whole>()?.Profile;
        }
        catch (Exception e)
        {
            Log.Warning($"A company's profile can't be read. {e.Message}");
            return null;
        }
    }

    /// <summary>Lets the company wait to be a slot's saved game.</summary>
    public void Write(KrSlotFiles files, KrProfileSlot slot)
    {
        foreach ((string name, byte[] content) in Files) files.Write(name, stream => stream.Write(content));
        files.Write(KrProfileManager.GetProfileFileName(slot), stream => stream.Write(Profile));
    }

    /// <summary>Takes the company as it was last saved; empty when there is none.</summary>
    public static byte[] Pack(KrProfileSlot slot) => Read(slot)();

    /// <summary>
    /// Reads the company's files now, while none of them changes. Packing them takes longer: the result does it, on any thread.
    /// </summary>
    public static Func<byte[]> Read(KrProfileSlot slot)
    {
        byte[] profile = KrSerializableObjectManager.GetBytesForProfile(slot);
        string[] names = profile.Length == 0 ? [] : Array.FindAll(KrProfileManager.GetFiles(slot).OtherNames(), OwnName.IsMatch);
        if (names.Length == 0) return () => profile;
        string folder = KrProfileManager.GetProfilePath(slot);
        (string, byte[])[] files = Array.ConvertAll(names, name => (name, File.ReadAllBytes(Path.Combine(folder, name))));
        return () => Pack(profile, files);
    }

    private static byte[] Pack(byte[] profile, (string Name, byte[] Content)[] files)
    {
        using var whole = new MemoryStream();
        whole.Write(profile);
        whole.Write(PackFiles(files));
        whole.Write(SHA256.HashData(whole.GetBuffer().AsSpan(0, (int)whole.Length)));
        return whole.ToArray();
    }

    /// <summary>Null for anything that is no whole company.</summary>
    public static CompanyPackage? Open(byte[] bytes)
    {
        try
        {
            using var file = new KrProfileFile();
            file.Open(bytes);
            if (file.ProfileData.Count == 0 || !file.IsSound()) return null;
            var package = new CompanyPackage(bytes[..(int)file.Length]);
            return package.Profile.Length == bytes.Length || package.TryUnpack(bytes) ? package : null;
        }
        catch (Exception e) // whatever it is: the bytes may come from anybody
        {
            Log.Info($"There is no whole company in {bytes.Length} bytes. {e.Message}");
            return null;
        }
    }

    /// <summary>The files are small and packed already.</summary>
    private static byte[] PackFiles((string Name, byte[] Content)[] files)
    {
        using var packed = new MemoryStream();
        using (var archive = new ZipArchive(packed, ZipArchiveMode.Create, leaveOpen: true))
            foreach ((string name, byte[] content) in files)
            {
                ZipArchiveEntry entry = archive.CreateEntry(name, CompressionLevel.NoCompression);
                entry.LastWriteTime = noTime;
                using Stream file = entry.Open();
                file.Write(content);
            }
        return packed.ToArray();
    }

    private bool TryUnpack(byte[] bytes)
    {
        int end = bytes.Length - SHA256.HashSizeInBytes;
        if (end <= Profile.Length || !SHA256.HashData(bytes.AsSpan(0, end)).AsSpan().SequenceEqual(bytes.AsSpan(end))) return false;
        using var archive = new ZipArchive(new MemoryStream(bytes, Profile.Length, end - Profile.Length, writable: false));
        if (archive.Entries.Count > MostFiles) return false;
        long left = MostUnpacked;
        foreach (ZipArchiveEntry entry in archive.Entries)
        {
            // Whatever else a player or a program has put into the slot stays outside: it could have the name of one of the slot's folders.
            if (!OwnName.IsMatch(entry.FullName)) continue;
            left -= entry.Length;
            if (left < 0) return false;
            byte[] content = new byte[entry.Length];
            using Stream packed = entry.Open();
            packed.ReadExactly(content);
            Files[entry.FullName] = content;
        }
        return true;
    }
}
