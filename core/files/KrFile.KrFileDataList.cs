using System.Collections;
using System.Runtime.CompilerServices;

namespace Kr.FileSystem;

public abstract partial class KrFile
{
    /// <summary>A list of chunks. Walking through it gives its chunks.</summary>
    public sealed partial class KrFileDataList : KrFileData, IEnumerable<KrFileDataChunk>
    {
        private const byte KindList = 0, KindSublist = 2;

        private bool isSubList;

        /// <summary>Where the list begins in the file that was read or written last.</summary>
        private long place;

        /// <summary>The open file has this list.</summary>
        internal bool IsInFile { get; set; }

        /// <summary>The index by which a file knows its list.</summary>
        public byte ListId { get; set; }

        /// <summary>How chunks added to this list are stored.</summary>
        public DataInfo dataInfo { get; set; }

        public int Count => ChunkList.Count;

        internal List<KrFileData> ChunkList { get; } = [];

        /// <summary>The chunk at an index, or nothing past the end.</summary>
        public KrFileDataChunk? this[int index] => index < Count ? ChunkList[index] as KrFileDataChunk : null;

        /// <summary>Appends a chunk for an object, which is encoded when the file is written. Returns the chunk's index.</summary>
        public int Add(object? o) => Add(o, dataInfo);

        public int Add(object? o, DataInfo info)
        {
            ChunkList.Add(new KrFileDataChunk(o, info));
            return Count - 1;
        }

        public KrFileDataList AddSublist()
        {
            var list = new KrFileDataList { isSubList = true };
            ChunkList.Add(list);
            return list;
        }

        public IEnumerator<KrFileDataChunk> GetEnumerator() => ChunkList.OfType<KrFileDataChunk>().GetEnumerator();

        IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

        /// <summary>Lists that lie too deep in each other may have been read with more room on the stack than there is here.</summary>
        public override bool CheckCRC() =>
            RuntimeHelpers.TryEnsureSufficientExecutionStack() && ChunkList.TrueForAll(static entry => entry.CheckCRC());

        internal override void Read(BinaryReader reader, KrFile file)
        {
            if (!RuntimeHelpers.TryEnsureSufficientExecutionStack()) throw new SerializerException("Lists lie too deep in each other.");
            IsInFile = true;
            place = reader.BaseStream.Position;
            // Counts and positions have no checksum: that entries follow each other without a gap tells whether any is missing.
            foreach (uint position in ReadPositions(reader))
            {
                if (position != reader.BaseStream.Position)
                    throw new SerializerException("An entry does not begin where the last one ends.");
                KrFileData entry = NewEntry(reader);
                reader.BaseStream.Position = position;
                entry.Read(reader, file);
            }
            if (reader.ReadInt32() != 0) throw new SerializerException("A list has more entries than it says.");
        }

        internal override void Write(BinaryWriter writer)
        {
            Stream stream = writer.BaseStream;
            place = stream.Position;
            writer.Write([isSubList ? KindSublist : KindList, (byte)dataInfo, ListId, 0]);
            writer.Write(isSubList ? new byte[4] : "LIST"u8);
            writer.Write(Count);
            writer.Write(new byte[6]);
            long positions = stream.Position;
            stream.Position += 4 * Count;
            for (int i = 0; i < Count; i++)
            {
                long position = stream.Position;
                stream.Position = positions + 4 * i;
                writer.Write((uint)position);
                stream.Position = position;
                ChunkList[i].Write(writer);
            }
            writer.Write(0);
        }

        private static uint[] ReadPositions(BinaryReader reader)
        {
            Stream stream = reader.BaseStream;
            stream.Position += 8;
            uint count = reader.ReadUInt32();
            stream.Position += 6;
            if (count > (stream.Length - stream.Position) / 4) throw new SerializerException($"No list can have {count} entries here.");
            var positions = new uint[count];
            for (int i = 0; i < count; i++) positions[i] = reader.ReadUInt32();
            return positions;
        }

        /// <summary>
        /// Lists are those that the file class declares; one that this version of the game doesn't know is read and forgotten.
        /// </summary>
        private KrFileData NewEntry(BinaryReader reader)
        {
            uint signature = reader.ReadUInt32();
            bool isTagged = reader.ReadUInt32() == BitConverter.ToUInt32("LIST"u8);
            byte kind = (byte)signature;
            byte index = (byte)(signature >> 16);
            if (kind == KindList)
            {
                if (!isTagged) throw new SerializerException("An entry is neither a list nor a chunk.");
                KrFileData? declared = ChunkList.Find(e => e is KrFileDataList { isSubList: false } list && list.ListId == index);
                if (declared is KrFileDataList { IsInFile: true }) throw new SerializerException($"There are two lists {index}.");
                return declared ?? new KrFileDataList();
            }
            if (kind == KindSublist) return AddSublist();
            var chunk = new KrFileDataChunk(null, DataInfo.None);
            ChunkList.Add(chunk);
            return chunk;
        }
    }
}
