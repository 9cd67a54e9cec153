/*
 * Keeps a file's signature, version, time stamp and length, and moves them to and from its first
 * bytes. Declare must run before a new file is written, since it fills in the signature and
 * version. Write comes after the lists, in front of which KrFile leaves LENGTH bytes free, because
 * the total length is known only then. Read takes the fields back and refuses lengths that
 * contradict each other.
 */
using System.Globalization;

namespace Kr.FileSystem;

public abstract partial class KrFile
{
    /// <summary>The beginning of a file. Files of 30 bytes' header have no time stamp.</summary>
    private sealed class KrFileHeader
    {
        public const int LENGTH = 38;
        private const int LengthWithoutTimestamp = 30;

        /// <summary>Records compare versions as decimal numbers: 2.10 would be 2.1, older than 2.9.</summary>
        private const int LargestSubVersion = 9;

        private readonly byte[] Sig = [0x89, 0, 0, 0, 0x0D, 0x0A, 0x1A, 0x0A];

        public int VersionMain { get; private set; }

        public int VersionSub { get; private set; }

        public float Version { get; private set; }

        public DateTime writeTimestamp { get; private set; }

        public uint Length { get; private set; }

        public void Declare(DataFileAttr attr)
        {
            if (attr.VersionSub > LargestSubVersion)
                throw new SerializerException($"No file can be written as version {attr.VersionMain}.{attr.VersionSub}: "
                    + $"after {attr.VersionMain}.{LargestSubVersion} comes {attr.VersionMain + 1}.0.");
            // Fills the three zeros left in Sig, so the attribute's signature needs at least three
            // characters.
            for (int i = 0; i < 3; i++) Sig[i + 1] = (byte)attr.Signature[i];
            SetVersion(attr.VersionMain, attr.VersionSub);
        }

        /// <summary>Leaves the reader at the root list.</summary>
        public void Read(BinaryReader reader)
        {
            reader.BaseStream.Position = Sig.Length;
            SetVersion(reader.ReadInt32(), reader.ReadInt32());
            reader.BaseStream.Position += 2;
            uint headerLength = reader.ReadUInt32();
            reader.BaseStream.Position += 4;
            // In a header of 30 bytes the file length stands at byte 26, where the ticks would
            // begin, so they must not be read.
            long ticks = headerLength >= LENGTH ? reader.ReadInt64() : 0;
            uint length = reader.ReadUInt32();
            if (headerLength < LengthWithoutTimestamp || headerLength > length || length > reader.BaseStream.Length)
                throw new SerializerException("This is no complete data file.");
            Length = length;
            // DateTime throws for ticks outside its range; such a stamp becomes the smallest date
            // and the file stays readable.
            writeTimestamp = ticks >= 0 && ticks <= DateTime.MaxValue.Ticks ? new DateTime(ticks) : default;
            reader.BaseStream.Position = headerLength;
        }

        /// <summary>Fills the space before the lists and closes the file with four zeros, where a checksum was meant to be.</summary>
        public void Write(BinaryWriter writer)
        {
            writeTimestamp = DateTime.Now;
            // These zeros go where the lists ended and must come before the length is taken, so
            // that it counts them.
            writer.Write(0);
            var length = (uint)writer.BaseStream.Length;
            writer.BaseStream.Position = 0;
            writer.Write(Sig);
            writer.Write(VersionMain);
            writer.Write(VersionSub);
            writer.Write((ushort)0);
            writer.Write(LENGTH);
            writer.Write(LENGTH);
            writer.Write(writeTimestamp.Ticks);
            writer.Write(length);
        }

        private void SetVersion(int main, int sub)
        {
            if (sub < 0) throw new SerializerException($"No data file has the version {main}.{sub}.");
            VersionMain = main;
            VersionSub = sub;
            // Under a culture with a decimal comma the point could be misread.
            Version = float.Parse($"{main}.{sub}", CultureInfo.InvariantCulture);
        }
    }
}
