using System.IO.Compression;
using System.Buffers.Binary;
using Kr.FileSystem;

namespace Kr;

/// <summary>
/// Makes the game's content readable where it came as an archive of its own: unpacks it beside the archive, once for each build.
/// </summary>
public static class KrGameManager
{
    private const string Assets = "assets", VersionFile = "version.txt";

    /// <summary>Folder of the archive that holds programs for phones.</summary>
    private const string Programs = "/bin/";

    /// <summary>Bytes. A damaged archive may claim to hold more than any disk.</summary>
    private const long MostUnpacked = 4L << 30;

    private const int LargestFile = 1 << 30;

    /// <summary>Also stands in the archive's name.</summary>
    public static string BuildVersion => KrAdministration.buildNumber[2..];

    /// <summary>The archive is there and can be opened.</summary>
    public static bool ObbCheck(string archive)
    {
        try
        {
            using ZipArchive opened = ZipFile.OpenRead(archive);
            return opened.Entries.Count > 0;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException) { return false; }
    }

    /// <summary>Whether files can be written beside the player's.</summary>
    public static bool CheckPersistentDatapath()
    {
        Log.Info("[GameManager]: Check Persistent DataPath.");
        return CanWrite(Path.GetDirectoryName(Folders.Persistent) ?? Folders.Persistent, "persistent datatpath");
    }

    /// <summary>Whether the archive can be unpacked where it lies.</summary>
    public static bool FsWriteCheck(string archive)
    {
        Log.Info("Checking write permission.");
        return CanWrite(Path.GetDirectoryName(archive)!, "datapath");
    }

    /// <summary>
    /// Unpacks the archive, unless that was done for this build, and lets the game read its content from there. Where that can't be, the
    /// game reads from the archive itself. Throws when the archive is damaged; the next start then tries again.
    /// </summary>
    public static void UseArchive(string archive)
    {
        Log.Info("Obb found. Beginning extraction");
        CompareVersions(Path.GetFileName(archive));
        if (!FsWriteCheck(archive))
        {
            Log.Error("Unable to write to file system. Using packed resources.");
            KrFileManager.ApplicationDataPath = archive;
            return;
        }
        string folder = Path.Combine(Path.GetDirectoryName(archive)!, Assets), version = Path.Combine(folder, VersionFile);
        if (File.Exists(version) && File.ReadAllText(version).Trim() == BuildVersion) Log.Info("Already extracted obb.");
        else
        {
            if (Directory.Exists(folder)) Directory.Delete(folder, true);
            ExtractAssetFiles(archive, Path.GetDirectoryName(archive)!);
            DurableFile.Write(version, static file => file.Write(System.Text.Encoding.UTF8.GetBytes(BuildVersion)));
            Log.Info("Done obb extraction for version " + BuildVersion);
        }
        Folders.Delivered = folder;
        KrFileManager.useExtractedAssetFiles = true;
    }

    /// <summary>Another archive than this build's is used all the same, but players' reports tell of it.</summary>
    private static void CompareVersions(string archive)
    {
        if (archive.Split('.') is not ["main", var version, ..]) return;
        string versions = $"obb-Version: {version} | apk-Version: {BuildVersion}";
        if (version == BuildVersion) Log.Info(versions);
        else Log.Error("There seems to be the wrong obb file. " + versions);
    }

    internal static void ExtractAssetFiles(string archive, string folder)
    {
        string root = Path.GetFullPath(folder) + Path.DirectorySeparatorChar;
        long left = MostUnpacked;
        using ZipArchive opened = ZipFile.OpenRead(archive);
        foreach (ZipArchiveEntry entry in opened.Entries)
        {
            if (entry.Name.Length == 0 || ("/" + entry.FullName).Contains(Programs, StringComparison.Ordinal)) continue;
            string target = Path.GetFullPath(Path.Combine(root, entry.FullName));
            if (!target.StartsWith(root, StringComparison.Ordinal)) throw new InvalidDataException($"{entry.FullName} leaves the folder.");
            left -= Extract(entry, target, (int)Math.Min(left, LargestFile));
        }
    }

    /// <summary>Gives the length of the unpacked file.</summary>
    private static int Extract(ZipArchiveEntry entry, string target, int most)
    {
        using Stream packed = entry.Open();
        byte[] content = KrFileCompression.ReadAtMost(packed, most);
        if (BinaryPrimitives.ReadUInt32BigEndian(CRC.CRC32(content)) != entry.Crc32)
            throw new InvalidDataException($"{entry.FullName} is damaged.");
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        File.WriteAllBytes(target, content);
        return content.Length;
    }

    private static bool CanWrite(string folder, string name)
    {
        string file = Path.Combine(folder, "check");
        try
        {
            File.Create(file).Dispose();
            File.Delete(file);
            Log.Info("Success writing to " + name);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Error($"Unable to write to {name} \n{e.Message}");
            return false;
        }
    }
}
