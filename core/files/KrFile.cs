using System.Collections.Concurrent;
using System.Reflection;
using System.Text;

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

    /// <summary>Bytes of all packed payloads of a file.</summary>
    private const long MostUnpacked = 256 << 20;

    private readonly KrFileHeader header = new();

    /// <summary>The root list: one list for each that the file class declares.</summary>
    private readonly KrFileDataList chunks = new();
    private string fileInfo = "";
    private byte[]? content;
    private long unpacked;

    private MemoryStream? dataStream;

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

    [Unused]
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

    /// <summary>True when every payload still is what was written, and all of them together fit into the memory.</summary>
    public bool CheckCRC()
    {
        unpacked = 0;
        return chunks.CheckCRC();
    }

    /// <param name="more">Bytes that a payload has grown by when it was unpacked.</param>
    private bool MayUnpack(int more)
    {
        unpacked += more;
        return unpacked <= MostUnpacked;
    }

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

    // The file as a stream, and what it holds in words.

    /// <summary>Logs what the file holds whenever it is made, written or opened.</summary>
    public bool debugMode { get; set; }

    /// <summary>What <see cref="DebugFile"/> said last.</summary>
    public string DebugString { get; private set; } = "";

    /// <summary>Where the stream of the open file stands.</summary>
    [Unused] public uint CurrentPosition { get => (uint)DataStream.Position; set => DataStream.Position = value; }

    private MemoryStream DataStream => dataStream ??=
        new MemoryStream(content ?? throw new InvalidOperationException("The file is not open."), writable: false);

    /// <summary>Logs the tree of lists and chunks.</summary>
    public void DebugFile(string label)
    {
        var text = new StringBuilder(label).Append('\n');
        chunks.Describe(text, depth: 0);
        DebugString = text.ToString();
        Log.Info(DebugString);
    }

    public sealed partial class KrFileDataList
    {
        /// <summary>A list of chunks of one kind; there are none yet.</summary>
        [Unused] public static IEnumerable<T> FromType<T>() => [];

        internal void Describe(StringBuilder text, int depth)
        {
            text.Append(' ', 2 * depth).Append($"FileList : {place} - {Count}  {Count} TYPE : {(isSubList ? KindSublist : KindList)}\n");
            foreach (KrFileData entry in ChunkList)
            {
                if (entry is KrFileDataList list) list.Describe(text, depth + 1);
                else if (entry is KrFileDataChunk chunk) text.Append(' ', depth + 1).Append($"Chunk : {chunk}\n");
            }
        }
    }

    public sealed partial class KrFileDataChunk
    {
        /// <summary>The stored bytes as a stream of their own.</summary>
        [Unused] public SubStream GetSubStream() => new(GetStream(), offset, length) { Position = 0 };

        /// <summary>The whole file's stream, at the beginning of this chunk's bytes.</summary>
        public Stream GetStream()
        {
            Stream stream = file?.DataStream ?? throw new InvalidOperationException("The chunk's file is not open.");
            stream.Position = offset;
            return stream;
        }

        [Unused] public BinaryReader GetReader() => new(GetStream(), Encoding.UTF8, leaveOpen: true);

        public override string ToString() => $"{offset} TYPE : {dataInfo}";
    }
}
