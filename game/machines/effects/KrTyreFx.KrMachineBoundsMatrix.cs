namespace Kr.MachineSystem;

public sealed partial class KrTyreFx
{
    /// <summary>
    /// The room that the player's machine takes up, for the shaders: grass and corn bend under it, twigs beside it, and what is
    /// between it and the eye is not drawn.
    /// </summary>
    internal sealed class KrMachineBoundsMatrix
    {
        private static readonly ShaderValue playerPosition = "playerPosition";

        /// <summary>Metres round a line from rear to front, and its height: at the ground that is as wide as the wheels.</summary>
        private const float Radius = 2.1f, Height = 2;

        /// <summary>Metres from that line to what stands before the machine, and from a hook to what stands before that.</summary>
        private const float BeforeMachine = 1.5f, BeforeHook = 0.3f;

        /// <summary>Half the width of the gap in what hides an empty hook: what one builds with is seen beside it.</summary>
        private const float RoundHook = 1;

        /// <summary>Stands for the goal of a hook that has none. It is far below all land.</summary>
        private static readonly Vector3 noGoal = new(0, -10000, 0);

        private readonly Vector3 middle, firstPosition, secondPosition;

        /// <param name="footprint">In the machine's frame.</param>
        public KrMachineBoundsMatrix(KrBounds footprint)
        {
            middle = footprint.center with { Y = Height };
            var way = new Vector3(0, 0, MathF.Max(footprint.size.Z / 2 - Radius, 0.1f));
            firstPosition = middle + way;
            secondPosition = middle - way;
        }

        /// <param name="machineRadius">Metres round the middle beyond which nothing gives way.</param>
        /// <param name="tool">What the driver looks at instead of the way ahead, if anything.</param>
        /// <param name="isHook">That tool is a hook.</param>
        public void Update(KrMachine machine, float machineRadius, Vector3? tool, bool isHook)
        {
            Transform body = machine.MainTransform!;
            Vector3 place = body.ToWorldPoint(middle);
            if (tool is { } end) Tell(place, machineRadius, end, place, isHook ? machine : null);
            else Tell(place, machineRadius, body.ToWorldPoint(firstPosition), body.ToWorldPoint(secondPosition), crane: null);
        }

        /// <summary>Nothing gives way to a machine until one tells again where it is: nobody drives in a film.</summary>
        public static void Forget() => ShaderGlobals.Values.Set(playerPosition, default(Matrix4x4));

        /// <param name="first">One end of the line round which leaves give way.</param>
        /// <param name="crane">Whose hook is there, if it is one.</param>
        public static void Tell(Vector3 place, float placeRadius, Vector3 first, Vector3 second, KrMachine? crane)
        {
            float gap = crane && !crane.hasConnectedHookCargo ? RoundHook : Radius;
            Vector3 goal = crane ? GoalOf(crane!) ?? noGoal : noGoal;
            var matrix = new Matrix4x4(
                place.X, place.Y, place.Z, placeRadius,
                first.X, first.Y, first.Z, Radius,
                second.X, second.Y, second.Z, goal.X,
                gap, crane ? BeforeHook : BeforeMachine, goal.Y, goal.Z);
            ShaderGlobals.Values.Set(playerPosition, matrix);
        }

        /// <summary>Where its hook has to come next, or its load: leaves give way before that, too.</summary>
        private static Vector3? GoalOf(KrMachine crane)
        {
            foreach (KrHookComponent hook in crane.hookComponents)
                if (hook.GoalInReach is { } goal) return goal;
            return null;
        }
    }
}
