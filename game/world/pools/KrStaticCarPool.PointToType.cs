namespace Kr.Pooling;

public sealed partial class KrStaticCarPool
{
    /// <summary>A place where a car is parked.</summary>
    public sealed class PointToType(KrPoint point, KrStaticCarType type, int tileIndex)
    {
        /// <summary>Looks without a free view that a car survives before it is hidden.</summary>
        internal const int Patience = 4;

        private const int Never = -10;

        public KrPoint point = point;
        public KrStaticCarType type = type;
        [Unused] public int tileIndex = tileIndex;

        internal MeshRenderer[]? renderers;
        internal bool lastIsVisible, inRadius, lastInRadius, inFrustrum, lastInFrustrum;
        internal int occlusionLifeTime = Patience;
        internal KrStaticCarData? carData;

        /// <summary>The frame in which the car was hidden last.</summary>
        internal int lastVisibleFrameTime = Never;

        /// <summary>Somebody has pushed the car away.</summary>
        internal bool hasDynamicCopy;

        public Color vehicleColor = Color.White;
        internal bool hasCollider, centerCheck;

        /// <summary>The car is to be seen.</summary>
        public bool IsVisible => !hasDynamicCopy && inFrustrum && inRadius && occlusionLifeTime > 0;

        internal void Reset()
        {
            lastIsVisible = false;
            inRadius = false;
            lastInRadius = false;
            inFrustrum = false;
            lastInFrustrum = false;
            occlusionLifeTime = Patience;
            lastVisibleFrameTime = Never;
        }
    }
}
