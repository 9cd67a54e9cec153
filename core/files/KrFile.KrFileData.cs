namespace Kr.FileSystem;

public abstract partial class KrFile
{
    /// <summary>An entry of a list: a chunk or another list.</summary>
    public abstract class KrFileData
    {
        /// <summary>True when every payload in it still is what was written.</summary>
        public abstract bool CheckCRC();

        /// <summary>The reader stands at the beginning of the entry and is left at its end.</summary>
        internal abstract void Read(BinaryReader reader, KrFile file);

        internal abstract void Write(BinaryWriter writer);
    }
}
