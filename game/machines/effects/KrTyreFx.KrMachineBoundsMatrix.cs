namespace Kr.MachineSystem;

public sealed partial class KrTyreFx
{
    /// <summary>The room that the player's machine takes up, for the shaders: grass and corn bend under it, and twigs beside it.</summary>
    private sealed class KrMachineBoundsMatrix
    {
        private static readonly ShaderValue playerPosition = "playerPosition";

        /// <summary>Metres round a line from rear to front, and its height: at the ground that is as wide as the wheels.</summary>
        private const float Radius = 2.1f, Height = 2;

        private readonly Vector3 middle, firstPosition, secondPosition;
        private Matrix4x4 shaderMatrix;

        /// <param name="footprint">In the machine's frame.</param>
        public KrMachineBoundsMatrix(KrBounds footprint)
        {
            middle = footprint.center with { Y = Height };
            var way = new Vector3(0, 0, MathF.Max(footprint.size.Z / 2 - Radius, 0.1f));
            firstPosition = middle + way;
            secondPosition = middle - way;
        }

        /// <param name="machineRadius">Metres round the middle beyond which nothing gives way.</param>
        public void Update(Transform machine, float machineRadius)
        {
            Vector3 place = machine.ToWorldPoint(middle);
            Vector3 first = machine.ToWorldPoint(firstPosition), second = machine.ToWorldPoint(secondPosition);
            var matrix = new Matrix4x4(
                place.X, place.Y, place.Z, machineRadius,
                first.X, first.Y, first.Z, Radius,
                second.X, second.Y, second.Z, Radius,
                0, 0, 0, 0);
            if (matrix == shaderMatrix) return;
            shaderMatrix = matrix;
            ShaderGlobals.Values.Set(playerPosition, matrix);
        }
    }
}
