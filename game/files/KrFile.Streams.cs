using System.Text;

namespace Kr.FileSystem;

// The file as a stream, and what it holds in words.
public abstract partial class KrFile
{
    private MemoryStream? dataStream;

    /// <summary>Logs what the file holds whenever it is made, written or opened.</summary>
    public bool debugMode { get; set; }

    /// <summary>What <see cref="DebugFile"/> said last.</summary>
    public string DebugString { get; private set; } = "";

    /// <summary>Where the stream of the open file stands.</summary>
    public uint CurrentPosition { get => (uint)DataStream.Position; set => DataStream.Position = value; }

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
        public static IEnumerable<T> FromType<T>() => [];

        internal void Describe(StringBuilder text, int depth)
        {
            text.Append(' ', 2 * depth).Append($"FileList : {place} - {Count}  {Count} TYPE : {(isSubList ? KIND_SUBLIST : KIND_LIST)}\n");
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
        public SubStream GetSubStream() => new(GetStream(), offset, length) { Position = 0 };

        /// <summary>The whole file's stream, at the beginning of this chunk's bytes.</summary>
        public Stream GetStream()
        {
            Stream stream = file?.DataStream ?? throw new InvalidOperationException("The chunk's file is not open.");
            stream.Position = offset;
            return stream;
        }

        public BinaryReader GetReader() => new(GetStream(), Encoding.UTF8, leaveOpen: true);

        public override string ToString() => $"{offset} TYPE : {dataInfo}";
    }
}
