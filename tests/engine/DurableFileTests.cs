using Kr.Engine;
using Xunit;

namespace Engine.Tests;

public sealed class DurableFileTests
{
    /// <summary>Whoever saves a game tells the player of a full or missing disk, and of nothing else.</summary>
    [Fact]
    public void AFileThatDoesNotGetToTheDiskIsAFaultOfTheDisk()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        try
        {
            string there = Path.Combine(folder, "there");
            DurableFile.Write(there, static stream => stream.WriteByte(7), toDisk: false);
            DurableFile.Flush([there]);
            Assert.Equal([7], File.ReadAllBytes(there));
            Assert.ThrowsAny<IOException>(() => DurableFile.Flush([there, Path.Combine(folder, "missing")]));
        }
        finally { Directory.Delete(folder, recursive: true); }
    }
}
