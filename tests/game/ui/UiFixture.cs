using System.Collections;
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.UI;

namespace Game.Tests;

/// <summary>An interface without a picture: its managers are set up, the start menu is closed and a game is running.</summary>
public abstract class UiFixture : IDisposable
{
    /// <summary>What has happened, in order.</summary>
    protected readonly List<string> Told = [];

    protected UiFixture()
    {
        GameLoop.Reset();
        EventSystem.Device = UsedDevice.Pointer;
        KrStandaloneInput.SetMouseModuleActive(true); // a test before this one may have used a gamepad
        KrAdministration.CurrentState = KrAdministration.State.None;
        new SceneObject("UI").Add<KrUIManager>();
        for (int i = 0; i < 20 && !KrManagerBase.AllManagersInitialized; i++) Frames();
        KrUIManager.CloseStartMenu();
        KrAdministration.CurrentState = KrAdministration.State.Game;
        Frames();
    }

    public virtual void Dispose()
    {
        GameLoop.Reset();
        EventSystem.Device = UsedDevice.Pointer;
        KrAdministration.CurrentState = KrAdministration.State.None;
        GC.SuppressFinalize(this);
    }

    protected static void Frames(int count = 1, float seconds = 0.02f)
    {
        for (; count > 0; count--)
        {
            GameLoop.Frame(seconds);
            GameLoop.EndFrame();
        }
    }

    protected static void Pass(float seconds) => Frames((int)MathF.Round(seconds / 0.02f));

    protected Action Tell(string what) => () => Told.Add(what);

    /// <summary>An object with one component on a canvas.</summary>
    protected static T Put<T>(Action<T>? set = null) where T : Component, new()
    {
        SceneObject place = KrUIRootElement.NewCanvas("Test", KrUILayer.Menu).AddChild(typeof(T).Name);
        return place.Add(set ?? (static _ => { }));
    }

    protected static void Click(Component button)
    {
        var press = new PointerEvent();
        Dispatch.Down(button.Object, press);
        Dispatch.Up(button.Object, press);
        Dispatch.Click(button.Object, press);
    }
}
