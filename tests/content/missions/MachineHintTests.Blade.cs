using System.Numerics;
using Kr.Content.Missions;
using Kr.Engine;
using Kr.Localization;
using Kr.Mission;
using static Kr.MachineSystem.KrMachine.MachineID;

namespace Content.Tests;

// Ground that is pushed about.
public sealed partial class MachineHintTests
{
    /// <summary>He was told to push on with the marked ground beside him.</summary>
    [Theory]
    [InlineData(0, null)]
    [InlineData(12, "LeftRight")]
    [InlineData(-12, "LeftLeft")]
    public void Who_has_the_marked_ground_beside_him_is_told_where_to_turn(float aside, string? control)
    {
        const float Half = 4;
        machine = Drive(BR_Z36_Dozer);
        KrMissionCondition task = new SceneObject("task").Add<KrConditionDigging>(static dig =>
            dig.markerPoints = [new(-Half, 0, -Half), new(-Half, 0, Half), new(Half, 0, Half), new(Half, 0, -Half)]);
        task.Transform.Position = machine.MainTransform!.ToWorldPoint(new(aside, 0, 8));
        KrMissionHint turn = GroundCoach.WithBlade(Vector2.Zero).Single(static hint => hint.Text == KrText.Hint_turnToMarks);
        Assert.Equal(control is not null, turn.IsDue(task));
        if (control is null) return;
        Assert.Contains(control, turn.Detail!(task));
        machine.MainTransform.Rotation *= Turn.Euler(0, 55 * MathF.Sign(aside), 0);
        Assert.False(turn.IsDue(task), "he has turned there");
    }
}
