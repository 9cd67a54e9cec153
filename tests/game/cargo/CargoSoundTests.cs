using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Sound;

namespace Game.Tests;

public class CargoSoundTests : CargoFixture
{
    private readonly SoundRecording ears = new();

    protected override void AddMore()
    {
        foreach (string name in new[] { "soft", "medium", "hard", "set" })
            Resources.Register($"Sound/impacts/Plastic/{name}", () => new SoundClip(name, 1000, new float[3000]));
        new SceneObject("sound").Add<KrSoundManager>(static sound =>
            sound.physicsMaterialSounds = [new(SoundMaterial.Plastic, "Sound/impacts/Plastic")]);
    }

    public override void Dispose()
    {
        base.Dispose();
        ears.Dispose();
    }

    /// <summary>By the speed at which a piece falls from there.</summary>
    [Theory]
    [InlineData(0.005f, "", 0, 0)]
    [InlineData(0.45f, "soft", 0.3f, 0.99f)] // 3 m/s
    [InlineData(1.6f, "medium", 0.5f, 0.89f)] // 5.6 m/s
    [InlineData(7, "hard", 0.85f, 0.7f)] // over 10 m/s
    public void Harder_blows_are_louder_and_deeper(float height, string clip, float volume, float pitch)
    {
        Put(Bricks, 10, height);
        List<SoundSource> heard = [];
        for (int i = 0; i < 100 && heard.Count == 0; i++)
        {
            Frames(1);
            heard = [.. Scenes.FindAll<SoundSource>().Where(static source => source.IsPlaying && source.Clip)];
        }
        Assert.Equal(clip, heard.Count > 0 ? heard[0].Clip!.Name : "");
        if (heard.Count == 0) return;
        Assert.InRange(heard[0].Volume, volume - 0.05f, volume + 0.05f);
        Assert.InRange(heard[0].Pitch, pitch - 0.2f, pitch + 0.02f);
    }

    [Fact]
    public void A_piece_that_is_put_down_is_heard_there()
    {
        KrCargoManager.CargoRef piece = Put(Bricks);
        piece.SetPosition(Middle + new Vector3(20, 0, 5), Quaternion.Identity, SetObjectParams.None);
        SoundSource heard = Assert.Single(Scenes.FindAll<SoundSource>(), static source => source.IsPlaying && source.Clip);
        Assert.Equal("set", heard.Clip!.Name);
        Assert.Equal(Middle + new Vector3(20, 0, 5), heard.Transform.Position);
    }
}
