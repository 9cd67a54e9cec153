using Kr.FileSystem;

namespace Kr.Persistence;

public sealed partial class KrProfile
{
    /// <summary>Reads all of a profile, also while no slot is active. The company that is played stays as it is.</summary>
    internal sealed class Whole : ISerializableData
    {
        public KrProfile Profile { get; } = new();

        public static Whole CreateInstance() => new();

        public void Write(BinaryWriter writer, Type declaredType, object instance) => Profile.Write(writer, declaredType, Profile);

        public object Read(BinaryReader reader, Type declaredType, KrFile? file)
        {
            Profile.Data = PlayerData.Read(reader, Profile.ReadHead(reader, file));
            return this;
        }
    }
}
