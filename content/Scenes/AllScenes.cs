using Kr.Content.Places;
using Kr.Engine;

namespace Kr.Content;

/// <summary>Names the scenes of the game: the first picture, the managers, and the worlds to play in.</summary>
public static class AllScenes
{
    public const string First = "00-Load", Main = "01-Main", Game = "02-Game", TestTrack = "03-TestTrack";

    public static void Register()
    {
        Scenes.Register(First, FirstScene.Build);
        Scenes.Register(Main, MainScene.Build);
        Scenes.Register(Game, Yard.Load);
        Scenes.Register(TestTrack, Yard.Load);
    }
}
