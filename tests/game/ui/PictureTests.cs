using Kr.Engine;
using Kr.UI;

namespace Game.Tests;

/// <summary>How long the interface keeps the pictures that it shows.</summary>
public sealed class PictureTests : UiFixture
{
    private readonly Dictionary<string, int> made = [];

    public PictureTests() => MainThread.WaitsForWork = true;

    public override void Dispose()
    {
        MainThread.WaitsForWork = false;
        base.Dispose();
    }

    private string Deliver(string name)
    {
        string path = $"UI/Test/{name}";
        Resources.Register(path, () =>
        {
            made[path] = made.GetValueOrDefault(path) + 1;
            return Sprite.Drawn(name, 1, 1, static _ => { });
        });
        return path;
    }

    [Fact]
    public void Pictures_are_kept_for_a_page_and_not_for_good()
    {
        string[] paths = [.. Enumerable.Range(0, Pictures.Kept + 1).Select(static i => $"{i}").Select(Deliver)];
        foreach (string path in paths[..^1]) Pictures.Find(path);
        Pictures.Find(paths[0]);
        Pictures.Find(paths[^1]);
        Pictures.Find(paths[0]);
        Assert.Equal(1, made[paths[0]]);
        Pictures.Find(paths[1]);
        Assert.Equal(2, made[paths[1]]);
    }

    [Fact]
    public void A_row_that_is_used_again_gives_back_each_picture_that_it_asked_for()
    {
        string one = Deliver("one"), other = Deliver("other");
        LoadedPicture row = LoadedPicture.On(Put<Image>());
        row.Show(one);
        row.Show(other);
        row.Show(one);
        Frames(3);
        row.Show("");
        int before = made[one];
        Resources.Load<Sprite>(one);
        Assert.Equal(before + 1, made[one]);
    }
}
