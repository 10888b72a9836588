<?xml version="1.0" encoding="UTF-8"?>
<tileset name="grass" tilewidth="98" tileheight="98" tilecount="26" columns="5">
  <image source="jigsaw_window.png" width="490" height="588"/>
</tileset>
