using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;

namespace Content.Tests;

// A load that has been swung against the truck's own side.
public sealed partial class LoaderCraneTests
{
    /// <summary>
    /// Winch and boom did nothing, since both were at their ends, and no message said why. Told to lower the load, the player couldn't:
    /// only unfolding the arm frees it.
    /// </summary>
    /// <param name="letsGo">He presses the key to let go, or else pulls the winch.</param>
    [Theory, InlineData(true), InlineData(false)]
    public void Who_has_wedged_his_load_on_the_truck_s_side_reads_which_lever_frees_it(bool letsGo)
    {
        const float Freed = 1;
        RaiseCrane();
        KrLayerManager.Instance.solidObjects |= KrLayerManager.Mask(KrLayer.M_Body, KrLayer.M_Comp, KrLayer.CargoObject);
        Part("CraneArm").MoveToState(0.35f);
        Seconds(8);
        Hold(Part("Column").inputAxis, -1, 1.5f);
        KrHookComponent hook = truck.GetInChildren<KrHookComponent>()!;
        KrCargoObject load = PutCargo("Pallet_PVC_Pipes_01", hook.Transform.Position - 1.2f * Vector3.UnitY, truck.MainTransform!.Rotation);
        hook.SetTriggeredCargo(load);
        hook.Connect(load);
        Seconds(1);
        Hold(Part("Column").inputAxis, 1, 3);
        Assert.True(hook.IsLoadTouching);
        List<string> told = [];
        KrUIWindowController.Requested += Note;
        if (letsGo) hook.ToggleCargoConnection();
        else Hold(truck.GetInChildren<KrHookMovementComponent>()!.inputAxis, 1, 2);
        KrUIWindowController.Requested -= Note;
        Assert.Equal([KrText.hud_LoadLeans.Translate(Part("CraneArm").PictureOfControl(extends: true))], told);
        float before = load.Transform.Position.Y;
        Hold(Control("CraneArm", extends: true).Axis, Control("CraneArm", extends: true).Push, 3);
        Assert.True(load.Transform.Position.Y > before + Freed && !hook.IsLoadTouching, "the load is still caught");

        void Note(KrUIWindowData window) => told.Add(((KrUIMessageWindow.KrUIMessageWindowData)window).messageText);
    }

    private static void Hold(string axis, float push, float seconds)
    {
        Push(axis, push);
        Seconds(seconds);
        Push(axis, 0);
        Seconds(1);
    }
}
