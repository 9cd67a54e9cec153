using System.Diagnostics.CodeAnalysis;

namespace Kr;

public partial class KrCargoManager
{
    /// <summary>All that is known of one piece of cargo, whether it stands in the scene now or not.</summary>
    public sealed partial class CargoRef(KrCargoPersistence data)
    {
        /// <summary>Replaced now and then, always by the record of the same piece.</summary>
        public KrCargoPersistence data = data;

        /// <summary>The piece in the scene; null while the player is too far away.</summary>
        public KrCargoObject? obj;

        private readonly List<string> locationUIDs = [];
        private bool isFixated;

        public bool IsHooked { get; private set; }

        public bool IsForked { get; set; }

        /// <summary>Lies in a cargo area or a frame.</summary>
        public bool IsLoaded { get; set; }

        /// <summary>Tied down. Shows the straps too.</summary>
        public bool IsFixated
        {
            get => isFixated;
            set
            {
                isFixated = value;
                if (obj) obj.FixationVisuals = value;
            }
        }

        /// <summary>
        /// The frame in which it lies while both are out of the scene. Until the frame comes back, the piece is where the frame is and is
        /// saved with it.
        /// </summary>
        public CargoRef? Frame { get; internal set; }

        /// <summary>It comes from a saved game that knew other cargo. It is kept, but never seen.</summary>
        public bool IsUnknownKind { get; internal set; }

        /// <summary>Nobody holds it. Unlike a free object, a free record is not loaded, but may be tied down.</summary>
        public bool IsFree => !IsHooked && !IsForked && !IsLoaded;

        /// <summary>It lies in the scene for whoever comes to take it: nobody holds it, and it gives way when it is touched.</summary>
        [MemberNotNullWhen(true, nameof(obj))]
        public bool IsLoose => IsFree && obj && obj.initState == KrCargoObject.CargoState.IsDynamic;

        /// <summary>It stands in the scene, and there it stays: nothing moves it any more.</summary>
        [MemberNotNullWhen(true, nameof(obj))]
        public bool IsInPlace => obj && obj.initState == KrCargoObject.CargoState.IsForceStatic;

        public Vector3 Position => obj ? obj.Transform.Position : data.currentPosition;

        public Quaternion Rotation => obj ? obj.Transform.Rotation : data.currentRotation;

        /// <summary>From now on nothing moves it.</summary>
        internal void KeepStill()
        {
            data.isForceStatic = true;
            if (obj) obj.SetForceStatic(true);
        }

        /// <summary>Where a hook takes it.</summary>
        public Vector3 IndicatorPosition => obj ? obj.Transform.ToWorldPoint(obj.triggerOffset) : data.currentPosition;

        /// <summary>The concrete in a bucket, 0 to 1.</summary>
        public float FillState => obj ? obj.GetFillstate() : data.currentFillState;

        public bool IsDrillingCargo => data.cargoID is CARGOID_DRILLHEAD or CARGOID_DRILLPIPE or CARGOID_COMBINED_DRILLPIPE;

        /// <summary>The locations on which it stands.</summary>
        public List<string> LocationUIDs => locationUIDs;

        /// <summary>Takes it out of a frame that is out of the scene.</summary>
        internal void LeaveFrame()
        {
            if (Frame is null) return;
            Frame.data.framedCargos?.RemoveAll(record => record.cargoUID == data.cargoUID);
            Frame = null;
            Free();
        }

        /// <summary>Nobody holds it: its holder has gone without letting go.</summary>
        internal void Free()
        {
            IsHooked = false;
            IsForked = false;
            IsLoaded = false;
            IsFixated = false;
        }

        public void SetHooked(bool value) => IsHooked = value;

        public bool IsOnLocation(string locationUID) => locationUIDs.Contains(locationUID);

        [Unused] public bool IsOnLocation() => locationUIDs.Count > 0;

        public void AddToLocation(string locationUID) => locationUIDs.AddIfNotContained(locationUID);

        public void RemoveFromLocation(string locationUID) => locationUIDs.Remove(locationUID);
    }
}
