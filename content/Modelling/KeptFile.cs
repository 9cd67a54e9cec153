using System.Text;

namespace Kr.Content.Modelling;

/// <summary>
/// Files for what takes long to compute and comes out the same at each start. Each serves only the build of the game that wrote it; one
/// that is damaged or of another build counts as none.
/// </summary>
public static class KeptFile
{
    /// <summary>Changes with the code of the content and of the engine.</summary>
    private static readonly byte[] build =
        [.. typeof(KeptFile).Module.ModuleVersionId.ToByteArray(), .. typeof(Mesh).Module.ModuleVersionId.ToByteArray()];

    /// <summary>The same in short.</summary>
    internal static Guid Version { get; } = new(System.Security.Cryptography.MD5.HashData(build));

    /// <summary>Where they are. Nothing is kept before this is set.</summary>
    public static string Folder { get; set; } = "";

    /// <summary>Gives what was kept under a name, or makes it and keeps it. Any thread may ask.</summary>
    internal static T Get<T>(string name, Func<BinaryReader, T> read, Action<BinaryWriter, T> write, Func<T> make) where T : class
    {
        if (Read(name, read) is { } kept) return kept;
        T made = make();
        Write(name, file => write(file, made));
        return made;
    }

    /// <inheritdoc cref="Get{T}"/>
    public static byte[] Get(string name, Func<byte[]> make) => Get(name, ModelFile.ReadArray<byte>, ModelFile.WriteArray, make);

    /// <summary>Gives null when there is no such file, or none that can be used.</summary>
    internal static T? Read<T>(string name, Func<BinaryReader, T> read) where T : class
    {
        try
        {
            if (Folder.Length == 0 || !File.Exists(PathOf(name))) return null;
            using var file = new BinaryReader(new BufferedStream(File.OpenRead(PathOf(name)), 1 << 16));
            if (!file.ReadBytes(build.Length).AsSpan().SequenceEqual(build)) return null;
            uint sum = ModelFile.SumOf(file.BaseStream, file.BaseStream.Length - sizeof(uint));
            if (file.ReadUInt32() != sum) throw new InvalidDataException("it is damaged");
            file.BaseStream.Position = build.Length;
            return read(file);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException or ArgumentException)
        {
            Log.Warning($"What was kept of {name} is made anew: {e.Message}");
            return null;
        }
    }

    /// <summary>Does not wait for the disk: a file that a power cut leaves in pieces is found out by its checksum.</summary>
    internal static void Write(string name, Action<BinaryWriter> write)
    {
        if (Folder.Length == 0) return;
        try
        {
            DurableFile.Write(PathOf(name), stream =>
            {
                using var file = new BinaryWriter(new BufferedStream(stream, 1 << 16), Encoding.UTF8, leaveOpen: true);
                file.Write(build);
                write(file);
                file.Flush();
                file.Write(ModelFile.SumOf(stream, stream.Length));
            }, toDisk: false);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{name} could not be kept: {e.Message}");
        }
    }

    private static string PathOf(string name) => Path.Combine(Folder, name + ".kept");
}
