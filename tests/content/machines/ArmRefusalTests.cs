/*
 * Plays through one mishap with an excavator: its bucket is swung below the bed of a truck parked
 * beside it and can't be lifted until the arm swings back. The levers are moved through Hold,
 * while Note collects the text of each message window that the game requests. The test then
 * compares the boom's position and the collected texts with what the driver should meet.
 */
using System.Numerics;
using Kr;
using Kr.Engine;
using Kr.Localization;
using Kr.MachineSystem;
using Kr.UI;

namespace Content.Tests;

/// <summary>What a driver reads when a lever of his excavator's arm does nothing.</summary>
public sealed class ArmRefusalTests : FleetFixture
{
    private readonly List<string> told = [];

    public ArmRefusalTests()
    {
        AddInputAndCamera();
        KrUIWindowController.Requested += Note;
    }

    /// <summary>Told to lift the bucket, which had got below the truck's bed, he only read that something was in the way.</summary>
    [Fact]
    public void Who_has_swung_his_bucket_below_a_truck_is_told_to_swing_back()
    {
        const float Lifted = 0.7f;
        KrMachine excavator = Drive(KrMachine.MachineID.Ostrin_E49_Excavator);
        excavator.SetMachineState(KrMachineState.Function1);
        KrMovementComponent house = Part("House"), boom = Part("Boom");
        Vector3 beside = excavator.MainTransform!.ToWorldPoint(new Vector3(5.4f, 0.05f, 0.25f));
        Park(KrMachine.MachineID.Ostrin_T66_Dumper6x4, beside)
            .SetObject(beside, Quaternion.Identity, SetObjectParams.None, ResetObjectType.SetPosition);
        Seconds(1);
        // The boom goes down first and the house turns after it, which brings the bucket under the
        // bed. Lifting then has to stall below the threshold although the lever is held for three
        // seconds.
        Hold(boom, -1, 0.95f);
        Hold(house, 1, 4);
        Hold(boom, 1, 3);
        Assert.True(boom.state < Lifted, $"nothing keeps the bucket down: {boom.state}");
        // The whole list is compared, so a repeated message or one in another order fails too.
        Assert.Equal([KrText.hud_LiftToSwing.Translate(), KrText.hud_SwingAway.Translate()], told);
        Hold(house, -1, 1.5f);
        Hold(boom, 1, 2);
        Assert.True(boom.state > Lifted, $"the bucket is still down: {boom.state}");

        KrMovementComponent Part(string name) =>
            excavator.machineComponents.OfType<KrMovementComponent>().First(part => part.Name == name);
    }

    private static void Hold(KrMovementComponent part, float push, float seconds)
    {
        Push(part.inputAxis, push);
        Seconds(seconds);
        Push(part.inputAxis, 0);
        // The lever is back at zero here, and the part gets time to come to rest before the next
        // move.
        Seconds(0.3f);
    }

    public override void Dispose()
    {
        // The event is static and would otherwise keep calling this instance during later tests.
        KrUIWindowController.Requested -= Note;
        base.Dispose();
    }

    private void Note(KrUIWindowData window) => told.Add(((KrUIMessageWindow.KrUIMessageWindowData)window).messageText);
}
