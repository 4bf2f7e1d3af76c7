using System.Numerics;
using Com.Sorvik.Proto;
using Engine;
using MoveKind = Com.Sorvik.Proto.MoveOrRotateNormStructureRequestProto.Types.MoveOrRotateNormStructType;

namespace Brindlecove;

// Picking a building, dragging it over the grid, and setting it down.
public sealed partial class TQBuilding
{
    public const float COLOR_SPEED = 1.5f;

    /// <summary>Where the present drag began.</summary>
    Vector3 _tempPos;
    TQGridNode _currPos = new();
    Color currColor;
    Routine? pulsing, bouncing;

    /// <summary>Where the server has it.</summary>
    CoordinateProto? known;

    /// <summary>The cell it covers now, whether or not it has been set down there.</summary>
    public TQGridNode currPos => _currPos;

    /// <summary>Whether it could stand where it is.</summary>
    public bool Fits => grid.HasSpaceForBuilding(width, length, _currPos);

    public void SetGridFromTrans()
    {
        var corner = trans.Position / grid.spaceSize - new Vector3(width, 0, length) / 2;
        _currPos = new TQGridNode(MathF.Round(corner.X), MathF.Round(corner.Z));
    }

    /// <summary>A tap: collects what is ready, or picks the building.</summary>
    public void Select()
    {
        if (locked)
        {
            hoverIcon.Node.GetOrAdd<TQShakeObject>().Shake();
            manager.FullDeselect();
            return;
        }
        if (collector is { hasMoney: true, unblockClick: false, collectIconActive: true })
        {
            collector.Collect();
            return;
        }
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.buildingSelect);
        Bounce();
        if (obstacle is not null) Answers.Give(this);
        _tempPos = trans.Position;
        TQActionManager.Town.PlaceBuilding -= Place;
        TQActionManager.Town.PlaceBuilding += Place;
        currColor = selectColor;
        selected = true;
        selection.Node.Active = outline.Enabled = true;
        outline.Color = Color.White;
        OnSelect?.Invoke();
        pulsing?.Stop();
        pulsing = Run(ColorPingPong());
    }

    public void Deselect()
    {
        selected = false;
        pulsing?.Stop();
        sprite.Color = locked ? lockColor : baseColor;
        selection.Node.Active = outline.Enabled = false;
        Lift(isHovering);
        OnDeselect?.Invoke();
    }

    /// <summary>Follows the finger from cell to cell. What is being bought stays where the server was asked for a place.</summary>
    public void MoveRelative(TCKTouchData touch)
    {
        if (confirmationLoadLock.locked) return;
        grid.RemoveBuilding(this);
        var before = trans.Position;
        var way = grid.ScreenToGround(touch.pos) - grid.ScreenToGround(touch._initialPos);
        trans.Position = grid.SnapPointToGrid(_tempPos + way, width, length);
        if (trans.Position == before) return;
        TQSoundManager.instance?.PlayOneShot(TQSoundManager.buildingMove);
        SetGridFromTrans();
        Node.Get<TQPlacementGrid>()?.UpdateSprites();
        currColor = Fits ? selectColor : badColor;
        outline.Color = Fits ? Color.White : Styles.Red.WithAlpha(0.5f);
        confirmationButtons.ShowFits(Fits);
    }

    /// <summary>The finger lifts. Where there is room the building stands at once, though it only moves in when it is no longer picked.</summary>
    public void Drop()
    {
        _tempPos = trans.Position;
        if (isHovering || !Fits) return;
        Lift(false);
        Bounce();
        TownEffects.Landing(this);
    }

    /// <summary>Stays where it was dragged to if there is room, or goes back.</summary>
    public void Place()
    {
        TQActionManager.Town.PlaceBuilding -= Place;
        if (userStructProto is not null && !isHovering) SetDown();
        if (selected) Deselect();
    }

    void SetDown()
    {
        var (x, z) = ((int)groundPos.X, (int)groundPos.Y);
        if ((_currPos.x != x || _currPos.z != z) && Fits)
        {
            StandAt(_currPos.x, _currPos.z);
            SendBuildingMovedRequest();
            return;
        }
        if (_currPos.x != x && _currPos.z != z) TQSoundManager.instance?.PlayOneShot(TQSoundManager.buildingCantPlace);
        StandAt(x, z);
    }

    public void SendBuildingMovedRequest()
    {
        if (TQTutorialManager.IsOn || userStructProto is not { } record) return;
        var to = _currPos.ToCoordinates();
        known ??= record.Coordinates;
        record.Coordinates = to;
        UWSNetworkManager.Instance.SendRequest(new MoveOrRotateNormStructureRequestProto
        {
            Sender = TQWhiteboard.localMup, UserStructUuid = record.UserStructUuid, Type = MoveKind.Move, CurStructCoordinates = to,
        }, EventProtocolRequest.CMoveOrRotateNormStructureEvent, tag => LoadBuildingMovedResponse(tag, record.UserStructUuid, to));
    }

    void LoadBuildingMovedResponse(string tagNum, string uuid, CoordinateProto to)
    {
        var status = UWSNetworkManager.Instance.GetResponse<MoveOrRotateNormStructureResponseProto>(tagNum)?.Status;
        if (userStructProto?.UserStructUuid != uuid) return;
        if (status == ResponseStatus.Success) known = to;
        else
        {
            TQUtil.LogError($"FAIURE: Could not confirm building movement.{status}");
            // It may be on its way elsewhere already.
            if (userStructProto.Coordinates.Equals(to)) GoBack(known!);
        }
    }

    // The server still has it there, and after the next start so would the player.
    void GoBack(CoordinateProto place)
    {
        if (selected) manager.FullDeselect();
        grid.RemoveBuilding(this);
        var (x, z) = ((int)place.X, (int)place.Y);
        if (!grid.HasSpaceForBuilding(width, length, x, z))
        {
            TQSceneManager.ReconnectPopup();
            return;
        }
        userStructProto!.Coordinates = place;
        StandAt(x, z);
    }

    /// <summary>Takes these cells, and stands over them.</summary>
    public void StandAt(int x, int z)
    {
        grid.AddBuilding(this, x, z, width, length);
        trans.Position = grid.GridToWorld(new Vector2(x, z)) + new Vector3(width, 0, length) * (grid.spaceSize / 2);
        SetGridFromTrans();
    }

    IEnumerator<Wait> ColorPingPong()
    {
        for (var (share, way) = (0f, 1); ; share = Math.Clamp(share + Time.Delta * way * COLOR_SPEED, 0, 1))
        {
            if (share is 0 or 1) way = share == 0 ? 1 : -1;
            sprite.Color = Color.Mix(baseColor, currColor, share);
            yield return Wait.Frame;
        }
    }

    /// <summary>Squashed by the finger, and up again.</summary>
    public void Bounce()
    {
        bouncing?.Stop();
        bouncing = Run(TownEffects.Bounce(sprite.Node));
    }
}
