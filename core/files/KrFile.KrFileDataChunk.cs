/*
 * Holds one object, either as a value waiting to be written or as a range of bytes in an opened
 * file. Write encodes the value, compresses and enciphers it as dataInfo asks, and puts it between
 * a small head and a checksum. Read only notes where the payload lies; decoding waits until
 * GetData, GetAsyncMeshData or CheckCRC asks for Plain. That works from the end of the file's Open
 * until its Close, because the bytes stay in the file's content.
 */
using System.Collections;
using System.Security.Cryptography;

namespace Kr.FileSystem;

public abstract partial class KrFile
{
    /// <summary>One stored object.</summary>
    public sealed partial class KrFileDataChunk : KrFileData
    {
        private const byte KindChunk = 1;
        private const int CrcLength = 4;

        private readonly object? objectToSerialize;
        private DataInfo dataInfo;
        private KrFile? file;
        private int offset, length;
        private byte[] encryptionData = [], crc = [];

        internal KrFileDataChunk(object? o, DataInfo info) => (objectToSerialize, dataInfo) = (o, info);

        private ArraySegment<byte> Stored =>
            new(file?.content ?? throw new InvalidOperationException("The chunk's file is not open."), offset, length);

        /// <summary>The payload as it was before it was compressed and enciphered.</summary>
        private ArraySegment<byte> Plain =>
            dataInfo == DataInfo.None ? Stored
            : KrFileCompression.DeCompress(KrFileEncryption.Decrypt(GetBytes(), dataInfo, encryptionData), dataInfo);

        /// <summary>Decodes the stored object.</summary>
        public T? GetData<T>() => (T?)ReadTypeData<T>(Plain, file!);

        /// <summary>Decodes now and calls back in the next frame, unless the caller is gone by then.</summary>
        [Unused]
        public Routine GetDataAsync<T>(Component caller, Action<T?, int, int> callback, int id, int id2)
        {
            return caller.StartRoutine(DecodeAndCallBack());

            IEnumerator DecodeAndCallBack()
            {
                T? data = GetData<T>();
                yield return null;
                callback(data, id, id2);
            }
        }

        /// <summary>Decodes a mesh without touching the scene, for other threads.</summary>
        public KrMeshSerializer.KrMesh? GetAsyncMeshData() => KrMeshSerializer.ReadMeshBuffered(Plain);

        /// <summary>The bytes as they are stored.</summary>
        public byte[] GetBytes() => Stored.ToArray();

        public override bool CheckCRC()
        {
            try
            {
                ArraySegment<byte> plain = Plain;
                // The growth counts towards a limit for the whole file: 1000 stored bytes that
                // unpack to 5000 add 4000. KrFile.CheckCRC sets the sum back to zero before it
                // goes through the chunks.
                return file!.MayUnpack(plain.Count - length) && CRC.CRC32(plain).AsSpan().SequenceEqual(crc);
            }
            catch (Exception e) when (e is InvalidDataException or NotSupportedException or CryptographicException) { return false; }
        }

        internal override void Read(BinaryReader reader, KrFile owner)
        {
            Stream stream = reader.BaseStream;
            stream.Position += 8;
            uint dataOffset = reader.ReadUInt32();
            uint dataLength = reader.ReadUInt32();
            dataInfo = (DataInfo)reader.ReadByte();
            stream.Position++;
            encryptionData = reader.ReadBytes(reader.ReadUInt16());
            // The sum is taken as a long because two uints could wrap round and pass. Once it
            // holds, the casts to int and the four checksum bytes fit too.
            if (dataOffset != stream.Position || (long)dataOffset + dataLength + CrcLength > stream.Length)
                throw new SerializerException("A payload lies outside its chunk.");
            file = owner;
            offset = (int)dataOffset;
            length = (int)dataLength;
            stream.Position = dataOffset + dataLength;
            crc = reader.ReadBytes(CrcLength);
        }

        internal override void Write(BinaryWriter writer)
        {
            byte[] plain = WriteTypeData(objectToSerialize);
            // Compressing comes first, since enciphered bytes hardly shrink; Plain undoes the
            // steps in reverse.
            byte[] stored = KrFileEncryption.Encrypt(KrFileCompression.Compress(plain, dataInfo), dataInfo, out byte[] vector);
            writer.Write((long)KindChunk);
            // Twelve bytes lie between the kind and the vector: offset, length, flags with a zero,
            // vector length. When the kind ends at 108 and the vector has 16 bytes, the payload
            // begins at 136, where Read insists on finding it.
            writer.Write((uint)writer.BaseStream.Position + 12 + (uint)vector.Length);
            writer.Write(stored.Length);
            writer.Write([(byte)dataInfo, 0]);
            writer.Write((ushort)vector.Length);
            writer.Write(vector);
            writer.Write(stored);
            writer.Write(CRC.CRC32(plain));
        }
    }
}
