<?xml version="1.0" encoding="UTF-8"?>
<tileset name="grass" tilewidth="110" tileheight="110" tilecount="26" columns="5">
  <image source="jigsaw_window.png" width="550" height="660"/>
</tileset>
