using System.Numerics;
using Kr;
using Kr.Engine;

namespace Game.Tests;

/// <summary>The short films that show a location.</summary>
public sealed class CameraFilmTests : CameraFixture
{
    private readonly KrCameraBehaviour film;
    private int ended;

    public CameraFilmTests()
    {
        var place = new SceneObject("place");
        place.Transform.Position = new(100, 10, 0);
        film = place.Add<KrCameraBehaviour>(camera =>
        {
            camera.behaviourType = KrCameraBehaviour.Type.SplineAnimation;
            camera.cameraSpline = new SceneObject("way",
                place).Add<KrSpline>(static way => way.points = [new(0, 0, 0), new(10, 0, 0), new(40, 0, 0)]);
            camera.cameraTargetSpline = new SceneObject("looks",
                place).Add<KrSpline>(static way => way.points = [new(0, 0, 50), new(0, 0, 50)]);
            camera.animationTime = 2;
            camera.preWaitTime = 1;
            camera.postWaitTime = 1;
        });
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void It_flies_from_one_end_to_the_other_even_while_the_game_is_paused_and_tells_when_it_is_over(bool isReversed)
    {
        film.inverseCameraSpline = isReversed;
        Clock.Scale = 0;
        Assert.True(film.StartCamera(() => ended++));
        Assert.False(film.StartCamera(() => ended += 100));
        Run(0.5f);
        Assert.Equal(isReversed ? 140 : 100, Eye.Position.X, 0.1f);
        Run(1.5f);
        Assert.Equal(120, Eye.Position.X, 1.5f); // half the way, though its points lie unevenly
        Run(1.6f);
        Assert.Equal(isReversed ? 100 : 140, Eye.Position.X, 0.1f);
        Assert.Equal(0, ended);
        Run(0.6f);
        Assert.Equal(1, ended);
        Clock.Scale = 1;
        Run(0.5f);
        Assert.Equal(1, ended);
        Assert.True(Vector3.Distance(Eye.Position, Place) < 40, "the camera is back at the machine");
    }

    [Fact]
    public void Whoever_has_seen_enough_goes_on()
    {
        Assert.True(film.StartCamera(() => ended++));
        Run(0.5f);
        Assert.True(KrCameraManager.SkipFilm());
        Assert.False(KrCameraManager.SkipFilm());
        Run(0.5f);
        Assert.Equal(1, ended);
        Assert.True(Vector3.Distance(Eye.Position, Place) < 40, "the camera is back at the machine");
    }

    private static void Run(float seconds) => Frames((int)MathF.Round(seconds / Clock.Step));
}
