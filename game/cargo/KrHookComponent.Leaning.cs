using Kr.Localization;
using Kr.UI;

namespace Kr.MachineSystem;

// A load that leans on something, such as a truck's side. It can't be set down there, and the driver is told which lever frees it.
public partial class KrHookComponent
{
    /// <summary>Metres, and the share of its way, that winch and parts of the boom must still have to be of use.</summary>
    private const float LeastRope = 0.15f, LeastWay = 0.05f;

    private KrHookMovementComponent? winch;

    private KrHookMovementComponent? Winch => winch ? winch : winch = machine.GetInChildren<KrHookMovementComponent>();

    /// <summary>That of the winch, or once the hook is at the top, of the part of the boom that lifts it most.</summary>
    /// <returns>Null if no lever brings the hook higher.</returns>
    private string? FindControlToLift()
    {
        if (Winch is var rope && rope && rope.WayUp > LeastRope) return KrUIText.ReplaceIconTag("{KEY.LeverUp}");
        KrMovementComponent? best = null;
        float most = 0;
        foreach (KrMovementComponent part in Movers)
        {
            if (!part.IsStateActive || !part.HasLimits || part.movementType != KrMovementComponent.KrMovementType.Rotation) continue;
            float left = WayLeft(part), rise = left * MathF.Abs(part.WayOf(Transform.Position).Y);
            if (left < LeastWay || rise <= most) continue;
            best = part;
            most = rise;
        }
        return best ? best.PictureOfControl(Raises(best)) : null;
    }

    /// <summary>The hook rises as the part extends.</summary>
    private bool Raises(KrMovementComponent part) => part.WayOf(Transform.Position).Y > 0;

    /// <summary>The share of a part's way on which it still raises the hook.</summary>
    private float WayLeft(KrMovementComponent part) => Raises(part) ? 1 - part.state : part.state;

    /// <summary>Why a load that leans on something stays on the hook. Null if no lever would free it: then it may be let go.</summary>
    private string? WhyNotLetGo()
    {
        if (IsLoadCaught) return KrText.hud_LoadCaught.Translate();
        return FindControlToLift() is { } control ? KrText.hud_LoadLeans.Translate(control) : null;
    }

    /// <summary>Whoever pulls at a load that leans on something, with a winch that is at its end, hears which lever does it.</summary>
    private void TellHowToFree()
    {
        if (!IsLoadTouching || IsRopeSlack || !refusals.MayTell(KrText.hud_LoadLeans)) return;
        bool pullsInVain = Winch is var rope && rope && rope.PullsInVain;
        if (pullsInVain && FindControlToLift() is { } control) refusals.Tell(KrText.hud_LoadLeans, control);
    }
}
