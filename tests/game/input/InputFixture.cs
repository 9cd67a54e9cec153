/*
 * Builds a small running game before each test and takes it down afterwards, since xUnit makes a
 * new instance of the class for each test case. The state it sets is static, so the constructor
 * puts it into a known condition and Dispose puts it back. Tests then set device values and call
 * Frames, Pass or Move, because a change only counts once a frame has run.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using static Kr.KrInputManager;

namespace Game.Tests;

/// <summary>A running game with an input manager, an interface and nothing else.</summary>
public abstract class InputFixture : IDisposable
{
    /// <summary>
    /// Read by the field initializer, so before the constructor body points the folder at a
    /// temporary one.
    /// </summary>
    private readonly string folderBefore = Folders.Persistent;

    protected readonly RecordedLog Logged = new();

    protected static KrInputManager Input => KrInputManager.Instance;

    protected InputFixture()
    {
        GameLoop.Reset();
        Keyboard.IsTyping = false;
        KrStandaloneInput.SetMouseModuleActive(true);
        Folders.Persistent = Directory.CreateTempSubdirectory("input").FullName;
        KrAdministration.CurrentState = KrAdministration.State.Game;
        KrGameSettings.DataInstance = new() { steeringModel = KrGameSettings.KrSteeringModel.Slider };
        new SceneObject("interface").Add<EventSystem>().Object.Add<KrStandaloneInput>();
        new SceneObject("layers").Add<KrLayerManager>();
        // Runs before the body of a derived constructor, so an override can rely on its field
        // initializers only.
        BuildScene();
        new SceneObject("input").Add<KrInputManager>(m => m.initOrder = 1);
        Frames(20);
        Assert.True(KrManagerBase.AllManagersInitialized);
    }

    protected virtual void BuildScene() { }

    public virtual void Dispose()
    {
        PlayersFolder.Delete(Folders.Persistent);
        Folders.Persistent = folderBefore;
        KrAdministration.CurrentState = KrAdministration.State.None;
        KrGameSettings.DataInstance = new();
        Logged.Dispose();
        GameLoop.Reset();
        GC.SuppressFinalize(this);
    }

    protected static void Frames(int count, float seconds = 0.02f)
    {
        for (; count > 0; count--)
        {
            GameLoop.Frame(seconds);
            GameLoop.EndFrame();
        }
    }

    /// <summary>
    /// Counts in frames of 0.02 s: 0.9 s becomes 45 frames, and a time under half a frame runs
    /// none.
    /// </summary>
    protected static void Pass(float seconds) => Frames((int)MathF.Round(seconds / 0.02f));

    protected static float Axis(string name) => VirtualInput.GetAxis(name);

    protected static int PlugIn(string name = "Pad") => Gamepads.Connect(name);

    /// <summary>A frame in which the mouse or a finger is already there, then one in which it has moved.</summary>
    protected static void Move(Vector2 to)
    {
        Mouse.MoveTo(to);
        Frames(1);
    }
}
