using System.Collections.Concurrent;
using System.Reflection;

namespace Kr.FileSystem;

/// <summary>
/// A data file: a header, then lists of chunks, each chunk holding one object. A file class names its signature and version with
/// <see cref="DataFileAttr"/> and its lists with <see cref="DataChunkListAttr"/>.
/// To write: Create, fill the lists, Write. To read: Open, take what you need from the chunks, Close.
/// </summary>
public abstract partial class KrFile : IDisposable
{
    private static readonly ConcurrentDictionary<Type, (PropertyInfo Property, DataChunkListAttr Attr)[]> cachedPropertyInfos = new();

    /// <summary>No game gets so far: the version is damaged.</summary>
    private const int LargestVersion = 100;

    private readonly KrFileHeader header = new();

    /// <summary>The root list: one list for each that the file class declares.</summary>
    private readonly KrFileDataList chunks = new();
    private string fileInfo = "";
    private byte[]? content;

    protected KrFile()
    {
        foreach ((PropertyInfo property, DataChunkListAttr attr) in cachedPropertyInfos.GetOrAdd(GetType(), DeclaredLists))
        {
            var list = (KrFileDataList)property.GetValue(this)!;
            list.ListId = attr.index;
            list.dataInfo = attr.dataInfo;
            chunks.ChunkList.Add(list);
        }
    }

    /// <summary>When the file was written, in local time; the smallest date when it was neither written nor read.</summary>
    public DateTime WriteTimestamp => header.writeTimestamp;

    /// <summary>Bytes of the file that was read, as it says itself. Others may follow them.</summary>
    public long Length => header.Length;

    /// <summary>Main and sub version as the one number that records compare: 2 and 8 give 2.8.</summary>
    public float Version => header.Version;

    public void GetVersion(out int main, out int sub)
    {
        main = header.VersionMain;
        sub = header.VersionSub;
    }

    /// <summary>Begins a new file for this path; nothing touches the disk before <see cref="Write"/>.</summary>
    public void Create(string path)
    {
        fileInfo = path;
        header.Declare(GetType().GetCustomAttribute<DataFileAttr>()!);
        Clear();
        if (debugMode) DebugFile("Create");
    }

    /// <summary>Reads an existing file. A missing one is logged and leaves the lists empty; a damaged one fails.</summary>
    public void Open(string path)
    {
        Clear();
        fileInfo = path;
        if (File.Exists(path)) Open(File.ReadAllBytes(path));
        else Log.Error("The File you wanted to load does not exist : " + path);
    }

    /// <summary>Reads a file from a stream, which stays open and belongs to the caller.</summary>
    public void Open(Stream stream)
    {
        if (stream.CanSeek) stream.Position = 0;
        using var copy = new MemoryStream();
        stream.CopyTo(copy);
        Open(copy.ToArray());
    }

    /// <summary>Reads a file that is in memory already. The bytes must not change while it is open.</summary>
    public void Open(byte[] bytes)
    {
        Clear();
        using var reader = new BinaryReader(new MemoryStream(bytes, writable: false));
        header.Read(reader);
        chunks.Read(reader, this);
        content = bytes;
        if (debugMode) DebugFile("Open");
    }

    /// <summary>Writes the whole file. When anything fails, an older file of that name stays as it was.</summary>
    public void Write() => DurableFile.Write(fileInfo, Write);

    /// <summary>Encodes everything first and then writes it to a stream that belongs to the caller.</summary>
    public void Write(Stream stream)
    {
        using var whole = new MemoryStream();
        using var writer = new BinaryWriter(whole);
        whole.Position = KrFileHeader.LENGTH;
        chunks.Write(writer);
        header.Write(writer);
        whole.WriteTo(stream);
        if (debugMode) DebugFile("Write");
    }

    /// <summary>
    /// Nothing tells that the file is damaged: the payloads are what was written, the game knows the version and, when it is the present
    /// one, no list is missing. More than <see cref="CheckCRC"/>, which sees the payloads only.
    /// </summary>
    public bool IsSound()
    {
        int age = Age;
        bool isComplete = chunks.ChunkList.TrueForAll(static entry => entry is not KrFileDataList { IsInFile: false });
        return age >= 0 && (age > 0 || isComplete) && CheckCRC();
    }

    /// <summary>A later version of the game has written the file, and only that one can read it.</summary>
    public bool IsOfLaterGame() => Age < 0 && header.VersionMain < LargestVersion && header.VersionSub < LargestVersion && CheckCRC();

    /// <summary>Above 0 for a file of an older version than this game writes, below 0 for one of a later version.</summary>
    private int Age
    {
        get
        {
            DataFileAttr own = GetType().GetCustomAttribute<DataFileAttr>()!;
            return (own.VersionMain, own.VersionSub).CompareTo((header.VersionMain, header.VersionSub));
        }
    }

    /// <summary>True when every payload still is what was written.</summary>
    public bool CheckCRC() => chunks.CheckCRC();

    /// <summary>Forgets the content; chunks can't be decoded afterwards.</summary>
    public void Close()
    {
        content = null;
        dataStream = null;
    }

    public void Dispose() => Close();

    private void Clear()
    {
        Close();
        chunks.ChunkList.RemoveAll(entry => entry is not KrFileDataList);
        foreach (KrFileData entry in chunks.ChunkList)
        {
            var list = (KrFileDataList)entry;
            list.ChunkList.Clear();
            list.IsInFile = false;
        }
    }

    private static byte[] WriteTypeData(object? o) => o switch
    {
        Mesh mesh => KrMeshSerializer.WriteMeshComplete(mesh),
        Texture texture => KrTextureSerializer.WriteTexture(texture),
        byte[] bytes => bytes,
        _ => KrBuiltinTypeSerializer.Write(o),
    } ?? throw new SerializerException($"{o} can't be stored.");

    private static object? ReadTypeData<T>(ArraySegment<byte> payload, KrFile file)
    {
        if (typeof(T) == typeof(byte[])) return payload.ToArray();
        if (typeof(T) == typeof(Mesh)) return KrMeshSerializer.ReadMeshBuffered(payload)?.GetMesh();
        if (typeof(T) == typeof(Texture)) return KrTextureSerializer.ReadTexture(payload);
        using var stream = new MemoryStream(payload.Array!, payload.Offset, payload.Count, writable: false);
        return KrBuiltinTypeSerializer.Read<T>(stream, file);
    }

    /// <summary>In the order of their indices, which is the order in the file; reflection promises none.</summary>
    private static (PropertyInfo, DataChunkListAttr)[] DeclaredLists(Type fileClass) =>
        [.. from property in fileClass.GetProperties()
            let attr = property.GetCustomAttribute<DataChunkListAttr>()
            where attr is not null
            orderby attr.index
            select (property, attr)];
}
