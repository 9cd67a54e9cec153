using Kr.Localization;
using Kr.Mission;

namespace Kr.Content.Missions;

/// <summary>Brings the hose of a pump out or in: names the arm that can still do that, and the key that moves it the right way.</summary>
internal static class HoseCoach
{
    /// <summary>Shares of an arm's way: it is at its upper end, and so low that the pump soon refuses to work.</summary>
    private const float UPPER_END = 0.98f, LOWEST = 0.4f;

    /// <summary>Metres that stay between the hose and the boards.</summary>
    private const float CLEAR = 0.3f;

    /// <summary>The keys that raise and lower each arm, from the turret on.</summary>
    private static readonly (string Raise, string Lower)[] levers =
        [("RightUp", "RightDown"), ("LeftUp", "LeftDown"), ("RightRight", "RightLeft"), ("LeverUp", "LeverDown")];

    private static KrMachine Pump => KrMachineManager.CurrentMachine!;

    private static KrConcretePouringComponent Outlet => Pump.concretePouringComponents[0];

    /// <summary>From the turret on.</summary>
    private static Transform[] Joints => Pump.transformChains[0].transformChain;

    private static Vector3 Tip => Outlet.raycastTransform!.Position;

    /// <summary>Names the next arm for a boom that points over the boards, and only has the wrong length.</summary>
    public static Word? Reach(Bounds boards, KrText text)
    {
        if (Choose(boards) is not var (arm, isRaised)) return null;
        (string raise, string lower) = levers[arm];
        return Word.Named(text, isRaised ? raise : lower) with { Name = $"{arm + 1}:" };
    }

    /// <summary>The hose would swing against the wall below the boards, and the first arm can still raise it.</summary>
    public static bool HangsTooLow(Bounds boards) =>
        Outlet.Transform.Position.Y < boards.Center.Y && Joints[1].Object.Get<KrMovementComponent>()!.state < UPPER_END;

    /// <summary>Metres by which the boards lie to the right of the boom, or to the left below 0; all the way to them behind it.</summary>
    public static float AsideOf(Bounds boards)
    {
        Vector3 turret = Joints[0].Position;
        return ArmAim.Aside((boards.Center - turret).OnMap(), Vector2.Normalize((Tip - turret).OnMap()));
    }

    /// <summary>Metres that the hose has to come out, or in when below 0.</summary>
    public static float MissingTo(Bounds boards) =>
        KrUtil.Distance2d(Joints[0].Position, boards.Center) - KrUtil.Distance2d(Joints[0].Position, Tip);

    /// <summary>The arm that moves the hose the most nearly level towards the boards, and not down onto them or the wall below.</summary>
    private static (int Arm, bool IsRaised)? Choose(Bounds boards)
    {
        float missing = MissingTo(boards), room = Outlet.Transform.Position.Y - boards.Center.Y - CLEAR;
        (int Arm, bool IsRaised)? best = null;
        float most = float.MinValue;
        for (int i = 1; i < Joints.Length; i++)
        {
            Vector3 arm = Tip - Joints[i].Position;
            bool isRaised = arm.Y < 0 == missing > 0; // what hangs below its joint swings out as it rises
            float state = Joints[i].Object.Get<KrMovementComponent>()!.state, level = MathF.Abs(arm.Y) / arm.Length();
            if (isRaised ? state > UPPER_END : state < LOWEST) continue;
            float down = isRaised ? 0 : MathF.Abs(missing) * MathF.Sqrt(1 - level * level) / MathF.Max(level, 0.01f);
            float worth = down > room ? level - 1 : level;
            if (worth <= most) continue;
            most = worth;
            best = (i - 1, isRaised);
        }
        return best;
    }
}
