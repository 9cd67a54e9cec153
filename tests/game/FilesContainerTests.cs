using Kr.FileSystem;

namespace Game.Tests;

public sealed class FilesContainerTests : IDisposable
{
    private readonly string path = Path.GetTempFileName();

    public void Dispose() => File.Delete(path);

    [Fact]
    public void Values_come_back_from_the_list_they_were_put_in()
    {
        var written = new KrProfileFile();
        written.Create(path);
        written.ProfileData.Add("abc");
        written.CollectibleData.Add(new List<bool> { true, false });
        written.Write();

        using var read = new KrProfileFile();
        read.Open(path);

        Assert.Equal("abc", read.ProfileData[0]!.GetData<string>());
        Assert.Equal([true, false], read.CollectibleData[0]!.GetData<List<bool>>()!);
        Assert.Empty(read.CargoData);
        Assert.True(read.CheckCRC());
    }
}
